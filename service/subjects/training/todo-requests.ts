import { refuse } from '../../requests/refusal';
import type { Ask, Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import { isIn } from './asked-certificate';
import { askedCategories, askedRegistry, registryFor } from './asked-scope';
import { csv } from './csv';
import { docTypeWith, employeeRecord } from './records';
import { readerOf } from './report-token';
import { schemaView } from './schema-view';
import { stillNeeding } from './still-needed';

/** Who still needs a document of one type: how many, and a sheet with their names. */
export const todoRequests: Requests<AskingApp> = {
  open: {
    // Browsers outside the client open it by its address alone.
    'GET report/by-user/:oxelId': ({ query }) => report(query),
  },

  signedIn: {
    'GET courses-todo': (ask): { course_todo: number } => {
      const { boxId } = registryFor(ask);
      const docType = docTypeWith(Number(ask.query.course_id));
      return { course_todo: stillNeeding(docType?.context_id === boxId ? docType : refuseGone()).length };
    },
  },
};

function report(query: Ask['query']): File {
  const { access_token_for_download = '', app_uid_for_download: app_uid } = query;
  const reader =
    readerOf(access_token_for_download, app_uid) ??
    refuse(
      'Questo report non si apre più. Aggiorna l’elenco e riprova.',
      'This report no longer opens. Load the list again, then retry.',
    );
  const { box, registry } = askedRegistry(reader, { ...query, app_uid });
  const docType = docTypeWith(Number(query.search_course_to_do_course_id));
  if (!docType || !isIn(askedCategories(reader, box, query.doc_category_id), docType)) {
    return refuseGone();
  }
  const { updateView, listCol } = schemaView(registry);
  const columns = updateView.filter(({ model }) => listCol.includes(model));
  const rows = stillNeeding(docType, query.expiry_on).map(({ item, until = '' }) => {
    const texts = new Map<string, unknown>(Object.entries(employeeRecord(item)));
    return [...columns.map(({ model }) => String(texts.get(model) ?? '')), docType.title, until];
  });
  const heads = [...columns.map(({ label }) => label), 'Tipo di documento', 'Scade'];
  rows.sort((one, other) => one.join(' ').localeCompare(other.join(' '), 'it'));
  return new File([csv([heads, ...rows])], `${docType.title}.csv`, { type: 'text/csv; charset=utf-8' });
}

const refuseGone = (): never =>
  refuse(
    'Questo tipo di documento non c’è più, o non è per te.',
    'This doc type is gone, or it is not for you.',
  );
