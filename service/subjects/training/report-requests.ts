/*
 * Writes the listed certificates to a CSV or PDF file and replies with a URL for it. Both
 * downloads pass through `reported`, which fetches the rows, turns them into text cells, has the
 * format's own writer produce the content and keeps the file in `reports` under a random id. The
 * open request then finds the file by that id alone.
 */
import { randomUUID } from 'node:crypto';

import type { Certificate } from '../../../src/contract/training';
import { dateOf } from '../../data/days';
import { kept } from '../../data/kept';
import { insistOn, refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { pdf } from '../content/pdf';
import { PAGED } from './asked-scope';
import { csv } from './csv';
import { listedCertificates } from './listed-certificates';

/** Generated reports by the id in their URL. The URL opens without a session, so the id must be impossible to guess. */
const reports = kept(() => new Map<string, File>());

const ROWS_PER_PAGE = 12;

/** The document list as a CSV or PDF file, with the rows of all pages. */
export const reportRequests: Requests = {
  open: {
    'GET kmxdata/reports/:id': ({ params }) =>
      reports().get(params.id) ??
      refuse(
        'Questo report non è più disponibile. Crealo di nuovo.',
        'This report is no longer available. Create it again.',
      ),
  },

  signedIn: {
    'GET kmxdata/certificates/download/csv': (ask) =>
      reported(ask, 'csv', 'text/csv; charset=utf-8', (rows) => csv([HEADS, ...rows])),
    'GET kmxdata/certificates/download/pdf': (ask) =>
      reported(ask, 'pdf', 'application/pdf', (rows) => pdf(pages(rows))),
  },
};

function reported(
  { user, query }: SignedInAsk,
  extension: string,
  type: string,
  write: (rows: string[][]) => string | Buffer,
): { url: string } {
  insistOn(query, 'env', 'doc_category_id', 'download_report', 'Authentication', ...PAGED);
  // `per_page` must come after the spread, so that it overrides the page size in the request. The
  // other parameters still reach the list, so its filters apply to the report too.
  const { rows } = listedCertificates({ user, query: { ...query, per_page: undefined } });
  const id = randomUUID();
  reports().set(id, new File([write(rows.map(cells))], `Documenti ${dateOf('0')}.${extension}`, { type }));
  return { url: `/server/web/kmxdata/reports/${id}` };
}

/**
 * The order of the cells must match `HEADS`, because the CSV puts the two together by position
 * only.
 */
const cells = (row: Certificate): string[] => [
  `${row.employee_last_name} ${row.employee_first_name}`.trim(),
  row.course_title,
  row.issued_on,
  row.expires_on,
  row.shop_name,
];

const HEADS = ['Nome', 'Tipo di documento', 'Rilasciato', 'Scade', 'Sede'];

/**
 * For 25 rows, 25 / 12 is rounded up to 3 pages, with 12, 12 and 1 rows. No rows give no pages,
 * whereas the CSV still has its heads. Empty cells, such as the expiry of a document without one,
 * are dropped so that no stray commas remain.
 */
const pages = (rows: string[][]) =>
  Array.from({ length: Math.ceil(rows.length / ROWS_PER_PAGE) }, (_, page) => ({
    title: `Documenti, pagina ${page + 1}`,
    text: rows
      .slice(page * ROWS_PER_PAGE, (page + 1) * ROWS_PER_PAGE)
      .map((row) => row.filter(Boolean).join(', ')),
  }));
