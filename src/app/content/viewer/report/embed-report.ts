import { IReportEmbedConfiguration, Report, models } from 'powerbi-client';

import type { ReportAccess } from '../../../../contract/attachments';

const A_MINUTE = 60_000;

/** Shows a report in an element until `left`. Done when it can be read there; rejects with the reason, if it is told. */
export function embedReport(
  place: HTMLElement,
  { embed_url, report_id, token, title }: ReportAccess & { title: string },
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
    report.on('loaded', () => resolve());
    report.on<models.IError>('error', ({ detail }) => reject(detail));
    // A service that cannot be reached tells nothing.
    const patience = setTimeout(reject, A_MINUTE);
    left.addEventListener('abort', () => {
      clearTimeout(patience);
      service.reset(place);
      // The library never forgets a report, and would keep the whole viewer with it.
      Object.assign(report, { element: undefined });
    });

    const address = new URL(embed_url);
    address.searchParams.append('uid', report.config.uniqueId!);
    Object.assign(frame, { src: address.href, title, allowFullscreen: true });
    place.append(frame);
  });
}
