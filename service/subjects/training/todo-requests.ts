/*
 * Counts the items that lack one type of document, and writes the statistics of a registry as a
 * CSV file. The count serves signed-in apps; the file is opened as a link, so its reader comes
 * from a token in the query. From there the report takes the same path as the list in the client:
 * registry, offered categories, listed items, then statsRow for the figures. Headings and cells
 * are built separately and have to keep the same order.
 */
import { dateOf } from '../../data/days';
import { insistOn, refuse } from '../../requests/refusal';
import type { Ask, Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import { docTypeIn } from './asked-certificate';
import { askedCategories, askedRegistry, registryFor } from './asked-scope';
import { csv } from './csv';
import { categories } from './data';
import { listedItems, presentItems } from './listed-items';
import { employeeRecord, lastDayOf } from './records';
import { readerOf } from './report-token';
import { schemaView } from './schema-view';
import { standingWith } from './standing';
import { statsRow } from './stats';

/** Number of items that need a document of one type, and the statistics as a CSV file. */
export const todoRequests: Requests<AskingApp> = {
  open: {
    // Opened as a plain link, without the token of an app. A token in the query string takes its place.
    'GET report/by-user/:oxelId': ({ query }) => report(query),
  },

  signedIn: {
    'GET courses-todo': (ask): { course_todo: number } => {
      insistOn(ask.query, 'env', 'context_id', 'place_id', 'type');
      const registry = registryFor(ask);
      const ofBox = categories.all.filter(({ boxId }) => boxId === registry.boxId);
      const docType = docTypeIn(ofBox, ask.query.course_id);
      // An item for which standingWith finds no standing gives undefined here and isn't counted.
      const lacking = presentItems(registry).filter((item) => standingWith(item, docType)?.isLacking);
      return { course_todo: lacking.length };
    },
  },
};

function report(query: Ask['query']): File {
  insistOn(query, 'env', 'sort', 'order', 'page', 'doc_category_id');
  const { access_token_for_download = '', app_uid_for_download: app_uid } = query;
  // The reader has to be known before anything else is looked up, because registry and categories
  // both depend on it. A missing token becomes an empty string and is put to readerOf like any
  // other.
  const reader =
    readerOf(access_token_for_download, app_uid) ??
    refuse(
      "Questo link al report è scaduto. Ricarica l'elenco e riprova.",
      'This link to the report has expired. Reload the list and try again.',
    );
  // The link names the app app_uid_for_download; here it is handed on under the usual name
  // app_uid.
  const { box, registry } = askedRegistry(reader, { ...query, app_uid });
  const offered = askedCategories(reader, box, query.doc_category_id);
  const { search_course_to_do_course_id: docTypeId, expiry_on } = query;
  // Without a course id the report has no columns for a single doc type. With one, the type is
  // looked up among the offered categories.
  const docType = docTypeId ? docTypeIn(offered, docTypeId) : undefined;
  const { updateView, listCol } = schemaView(registry);
  // Columns keep the order of updateView; listCol merely decides which of them appear.
  const columns = updateView.filter(({ model }) => listCol.includes(model));
  // The link carries the page that the client was showing. Clearing the paging keeps it from
  // limiting the file, while the other parameters still apply.
  const onePage = { ...query, page: undefined, per_page: undefined };
  const rows = listedItems(registry, offered, onePage).rows.map((item) => {
    const texts = new Map<string, unknown>(Object.entries(employeeRecord(item)));
    const figures = new Map<string, unknown>(Object.entries(statsRow(offered, item, expiry_on)));
    // Stays undefined without a chosen type, and also if the item has no document of it; the cell
    // for the last day is then empty.
    const latest = docType && standingWith(item, docType, expiry_on)?.latest;
    // The cells have to match the headings below one by one: item columns, figures, then the two
    // of the chosen type. A field that the record lacks becomes an empty cell instead of the text
    // "undefined", and a figure of 0 stays "0".
    return [
      ...columns.map(({ model }) => texts.get(model) ?? ''),
      ...Object.keys(FIGURES).map((name) => figures.get(name)),
      ...(docType ? [docType.title, latest ? lastDayOf(latest) : ''] : []),
    ].map(String);
  });
  const heads = [
    ...columns.map(({ label }) => label),
    ...Object.values(FIGURES),
    ...(docType ? ['Tipo di documento', 'Scade'] : []),
  ];
  // The file is named after the chosen doc type, otherwise after today's date.
  const name = docType?.title ?? `Statistiche ${dateOf('0')}`;
  return new File([csv([heads, ...rows])], `${name}.csv`, { type: 'text/csv; charset=utf-8' });
}

/** Columns of the report with their headings. The list of the client shows the same figures. */
const FIGURES = {
  total_roles: 'Mansioni e gruppi',
  total_designations: 'Attributi',
  total_todo_primo_courses: 'Primi documenti da fare',
  total_certificates: 'Documenti trovati',
  total_required_certificates: 'Richiesti e coperti, anche scaduti',
  total_required_not_expired_certificates: 'Richiesti e coperti, non scaduti',
  total_expired_certificates: 'Documenti da rinnovare',
  total_upload_need: 'File da caricare',
  remaining_courses: 'Tipi di documento da fare',
};
