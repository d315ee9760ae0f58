/*
 * Serves the two steps of importing a sheet, for items and for roles alike. `extracted` checks the
 * import type and the upload, lets a compare function work out the changes, and keeps them under a
 * random `ref_id` without touching the registry. `confirmed` takes that `ref_id`, checks that the
 * same app asks for the same type of import, and only then stores the changes. The sheet itself
 * isn't read again in the second step.
 */
import { randomUUID } from 'node:crypto';
import { unescape } from 'node:querystring';

import { wallClock } from '../../../clock';
import { newId } from '../../../data/kept';
import { refuse } from '../../../requests/refusal';
import type { Ask, Requests } from '../../../requests/serve';
import { opened } from '../../../storage/uploads';
import type { AskingApp } from '../../boxes/apps';
import { mayEdit, personWithId } from '../../groups/membership';
import { registryFor } from '../asked-scope';
import { StoredRegistry, registries, registryItems } from '../data';
import { importTypeOf } from '../registry-tabs';
import { compareItems } from './compare-items';
import { compareRoles } from './compare-roles';
import { Extraction, extractions } from './data';

type AppAsk = Ask & AskingApp;

/** An import takes two requests: `extract` compares the sheet with the registry, `confirm` applies the changes. */
export const sheetRequests: Requests<AskingApp> = {
  signedIn: {
    'POST extract/xls': (ask) => extracted(ask, compareItems, [importTypeOf(registryFor(ask))]),
    'POST extract-module/xls': (ask) => extracted(ask, compareRoles, roleModules(registryFor(ask))),
    'POST confirm/xls': (ask) => confirmed(ask, importTypeOf(registryFor(ask))),
    'POST confirm-module/xls': (ask) => confirmed(ask, ask.query.import_type),
  },
};

/**
 * For the modules `mansione` and `contract_types` this gives only `mansione`, so importing groups
 * is refused in that registry.
 */
const roleModules = ({ modules }: StoredRegistry) =>
  modules.filter((module) => ['mansione', 'group'].includes(module));

/**
 * Both compare functions take the same parameters and return an `Outcome`, so this one function
 * serves both kinds of sheet.
 */
async function extracted(
  ask: AppAsk,
  compare: typeof compareItems,
  importTypes: readonly string[],
): Promise<object> {
  const registry = registryFor(ask);
  const importType = String(ask.fields.import_type);
  if (!importTypes.includes(importType)) {
    refuse(
      'Questo tipo di importazione non è disponibile per questo archivio.',
      "This type of import isn't available for this registry.",
    );
  }
  const { content, fileName } = uploadedSheet(ask);
  const bytes = new Uint8Array(await content.arrayBuffer());
  // Items that have left are included. Otherwise a sheet that names one would add it a second time
  // instead of restoring it.
  const items = registryItems.all.filter(({ boxId }) => boxId === ask.box.id);
  const outcome = compare(registry, items, bytes, ask.fields);
  const ref_id = randomUUID();
  extractions().set(ref_id, {
    ...outcome,
    appUid: ask.app.app_uid,
    importType,
    fileName,
  });
  return { ref_id, ...outcome.review };
}

/**
 * The request carries the token of an app and not of a user. The signed URL of the upload tells which user sent the
 * sheet.
 */
function uploadedSheet({ box, fields }: AppAsk): { content: Blob; fileName: string } {
  const { key, content } =
    opened(fields.path) ??
    refuse(
      'Il foglio caricato non è più disponibile. Caricalo di nuovo.',
      'The uploaded sheet is no longer available. Upload it again.',
    );
  // A key like `cognito/kmxdata/12/34/staff_567.xlsx` gives user 12, box 34 and the file name. If
  // the key has another form, `boxId` is `undefined`, which becomes `NaN` and equals no box, so
  // the request is refused below.
  const [, userId, boxId, name] = /^cognito\/kmxdata\/(\d+)\/(\d+)\/(.+)$/.exec(key) ?? [];
  if (Number(boxId) !== box.id || !mayEdit(personWithId(Number(userId)), box)) {
    refuse(
      `Solo gli amministratori di «${box.name}» possono importare fogli.`,
      `Only administrators of “${box.name}” can import sheets.`,
    );
  }
  // Drops the number before the extension and then decodes percent signs: `my%20staff_567.xlsx`
  // becomes `my staff.xlsx`.
  return { content, fileName: unescape(name.replace(/_\d+(\.\w+)$/, '$1')) };
}

function confirmed({ app, box, fields, ...ask }: AppAsk, importType: unknown): object {
  const extraction = extractions().get(String(fields.ref_id));
  // An unknown `ref_id`, another app and another type of import get the same answer. The type
  // matters because items and roles are confirmed through different requests.
  if (extraction?.appUid !== app.app_uid || extraction.importType !== importType) {
    return refuse(
      'I dati letti dal foglio non sono più disponibili. Leggi di nuovo il foglio.',
      'The data read from the sheet is no longer available. Read the sheet again.',
    );
  }
  apply(extraction);
  // Kept with the registry only after the changes are applied, so a refused confirmation leaves
  // the previous entry in place.
  const lastImport = { file_name: extraction.fileName, created_on: wallClock(Date.now()) };
  registries.change(registryFor({ app, box, ...ask }), { lastImport });
  return extraction.result;
}

/** An import that is confirmed twice adds the new items twice. */
function apply({ added, changed }: Extraction): void {
  // Changed items are replaced whole by the state worked out during extraction, matched by id.
  // Items that aren't in the map are passed through as they are.
  const byId = new Map(changed.map((item) => [item.id, item]));
  registryItems.changeEach((item) => byId.get(item.id) ?? item);
  // The items already got an id when the sheet was compared. A new one for each confirmation keeps
  // ids distinct if the same extraction is confirmed again.
  registryItems.add(...added.map((item) => ({ ...item, id: newId() })));
}
