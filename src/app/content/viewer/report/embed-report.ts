import type { IReportEmbedConfiguration, models } from 'powerbi-client';

import type { ReportAccess } from '../../../../contract/attachments';
import type { RequestFailure } from '../../../session/failure-styles';

type Library = typeof import('powerbi-client');

/** Shows a report in an element until `left`. Done when it can be read there. */
export function embedReport(
  { Report, models }: Library,
  place: HTMLElement,
  { embed_url, report_id, token }: ReportAccess,
  left: AbortSignal,
): Promise<void> {
  const configuration: IReportEmbedConfiguration = {
    type: 'report',
    tokenType: models.TokenType.Embed,
    id: report_id,
    embedUrl: embed_url,
    accessToken: token,
    settings: {
      panes: {
        bookmarks: { visible: false },
        fields: { expanded: false },
        filters: { expanded: false, visible: false },
        pageNavigation: { visible: true },
        selection: { visible: false },
        syncSlicers: { visible: false },
        visualizations: { expanded: true },
      },
    },
  };
  const service = window.powerbi;
  // Frames that the library makes itself open its makers' hosts only, and no other one that is configured.
  const frame = document.createElement('iframe');
  return new Promise((resolve, reject) => {
    const report = new Report(service, place, configuration, false, false, frame);
    service.addOrOverwriteEmbed(report, place);
    Object.assign(place, { powerBiEmbed: report });
    left.addEventListener('abort', () => service.reset(place));
    report.on('loaded', () => resolve());
    report.on<models.IError>('error', ({ detail }) =>
      reject({ error: detail.detailedMessage || detail.message } satisfies RequestFailure),
    );
    const address = new URL(embed_url);
    address.searchParams.append('uid', report.config.uniqueId!);
    frame.src = address.href;
    frame.allowFullscreen = true;
    place.append(frame);
  });
}
