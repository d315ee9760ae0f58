/*
 * Answers the Records app's requests for its tabs and import form, and creates, edits, removes or
 * restores single items. For an item, the request is resolved to a box and registry, the stored
 * item is found unless one is being created, and the given texts are merged over the stored ones.
 * The identity is then checked for duplicates before anything is stored. Removing only sets
 * `hasLeft`, so the item and its texts stay in the registry.
 */
import type { RegistryTabs, SchemaField } from '../../../src/contract/training';
import { valuesIn } from '../../requests/fields';
import { insistOn, refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { editableBoxFor } from '../boxes/asked-box';
import { askedRegistry } from './asked-scope';
import { StoredRegistry, StoredRegistryItem, registryItems } from './data';
import { itemsForm } from './import/forms';
import {
  ItemTexts,
  cleanedText,
  fieldsOf,
  hasTaxCodes,
  identityOf,
  itemsByIdentity,
  newItem,
  storedTexts,
  textsOf,
} from './item-fields';
import { registryTabs } from './registry-tabs';

type Values = Readonly<Record<string, unknown>>;

/** Tabs and import form of the Records app, and the request that creates, changes or removes an item. */
export const registryItemRequests: Requests = {
  signedIn: {
    'GET kmxdata/tabs': ({ user, query }): RegistryTabs => {
      insistOn(query, 'place_id');
      return registryTabs(askedRegistry(user, query).registry);
    },

    'GET kmxdata/schema/employee': ({ user, query }): SchemaField[] => {
      insistOn(query, 'place_id');
      return itemsForm(askedRegistry(user, query).registry);
    },

    'POST kmxdata/employee': ({ user, fields }) => {
      const { box, registry } = askedRegistry(user, fields);
      editableBoxFor(user, box.id);
      // `status` and `id` are taken out because they aren't fields of the registry: `givenTexts`
      // would refuse them as unknown.
      const { status, id, ...values } = valuesIn(fields.new_user);
      const contracts = contractsIn(fields.contract_type);
      const items = registryItems.all.filter(({ boxId }) => boxId === box.id);
      const byIdentity = itemsByIdentity(registry, items);
      // A function, so that creating an item never runs into the refusal. With tax codes the item
      // is found by its code, so this request can't give it another one. Without them it is found
      // by id, which leaves the title free to change.
      const known = () =>
        (hasTaxCodes(registry)
          ? byIdentity.get(identityOf(registry, { tax_code: String(values.tax_code).trim() }))
          : items.find((one) => one.id === Number(id))) ??
        refuse('Questa voce non è più in archivio.', 'This item is no longer in the registry.');
      // Any action other than `CREATE` needs an item that exists.
      const item = fields.action === 'CREATE' ? undefined : known();
      const texts = givenTexts(registry, values, item && textsOf(item));
      // The map also holds items that have left, so their tax code or title stays taken. An item
      // that keeps its own identity finds itself here and passes.
      const owner = byIdentity.get(identityOf(registry, texts));
      if (owner && owner !== item) {
        refuseDuplicate(owner);
      }
      if (!item) {
        registryItems.add(newItem(registry, texts, contracts));
        return;
      }
      // Without a `status` the item stays as it is. `REMOVED` marks it as having left, and any
      // other status brings it back.
      const hasLeft = status === undefined ? item.hasLeft : status === 'REMOVED';
      // Removed items are sent without contracts. Keep the stored ones for the case that the item is restored.
      const changes = registry.modules.includes('contract_types') && !hasLeft ? { contracts } : {};
      registryItems.change(item, { ...storedTexts(texts), hasLeft, ...changes });
    },
  },
};

/**
 * Both contracts can apply at once: if both entries are set the result is `[1, 2]`, and if neither
 * is, it is empty.
 */
function contractsIn(pairs: unknown): (1 | 2)[] {
  const { consulente, dipendente } = valuesIn(pairs);
  return [...(consulente ? [1 as const] : []), ...(dipendente ? [2 as const] : [])];
}

/** Reads the texts of an item from a request. Fields that are missing keep the value that they have in `known`. */
function givenTexts(registry: StoredRegistry, values: Values, known: ItemTexts = {}): ItemTexts {
  const fields = fieldsOf(registry);
  // Refusing unknown keys tells the client that a value has nowhere to go, instead of dropping it
  // silently.
  const unknown = Object.keys(values).find((key) => !fields.some(({ model }) => model === key));
  if (unknown !== undefined) {
    refuse(`Questo archivio non ha il campo «${unknown}».`, `This registry has no field “${unknown}”.`);
  }
  return Object.fromEntries(
    fields.map((field) => {
      const { model, label, required } = field;
      // Only a value that is absent or null falls back to the stored text. An empty one counts as
      // given and clears the field. For a new item there is nothing to fall back to, so the text
      // becomes `''`.
      const text =
        cleanedText(field, values[model] ?? known[model]) ??
        refuse(
          `«${label}» non è una data valida. Inseriscila così: 5/3/2026.`,
          `“${label}” isn't a valid date. Enter it like this: 2026-03-05.`,
        );
      // An optional field may end up empty, a required one may not. This also holds for stored
      // texts that the request didn't mention.
      return [model, text || !required ? text : refuse(`Manca «${label}».`, `“${label}” is missing.`)];
    }),
  );
}

/**
 * Says whether the other item has left, since the user wouldn't find it among the present ones.
 * The name is trimmed because things have a title but no last name.
 */
function refuseDuplicate({ last_name, first_name, hasLeft }: StoredRegistryItem): never {
  const name = `${last_name} ${first_name}`.trim();
  return refuse(
    `«${name}» è già in archivio${hasLeft ? ', tra i rimossi' : ''}.`,
    `“${name}” is already in the registry${hasLeft ? ', among those removed' : ''}.`,
  );
}
