import { IReportEmbedConfiguration, Report, models } from 'powerbi-client';

import type { ReportAccess } from '../../../../contract/attachments';

const A_MINUTE = 60_000;

/**
 * Shows a report in `place` until `abortSignal` is aborted. Resolves when the report is readable, and rejects with the
 * reason if the service sends one.
 */
export function embedReport(
  place: HTMLElement,
  { embed_url, report_id, token, title }: ReportAccess & { title: string },
  abortSignal: AbortSignal,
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
  // A frame created by the library would only open the URLs of the library's maker, not those of the configured viewer.
  const frame = document.createElement('iframe');
  return new Promise((resolve, reject) => {
    const report = new Report(service, place, configuration, false, false, frame);
    service.addOrOverwriteEmbed(report, place);
    Object.assign(place, { powerBiEmbed: report });
    report.on('loaded', () => resolve());
    report.on<models.IError>('error', ({ detail }) => reject(detail));
    // An unreachable service sends no error, so give up after a minute.
    const timeout = setTimeout(reject, A_MINUTE);
    abortSignal.addEventListener('abort', () => {
      clearTimeout(timeout);
      service.reset(place);
      // The library keeps a reference to every report. Clearing `element` lets the browser free the viewer's memory.
      Object.assign(report, { element: undefined });
    });

    const address = new URL(embed_url);
    address.searchParams.append('uid', report.config.uniqueId!);
    Object.assign(frame, { src: address.href, title, allowFullscreen: true });
    place.append(frame);
  });
}
