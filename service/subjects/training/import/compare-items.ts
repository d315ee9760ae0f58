/*
 * Works out what a sheet of items would change, without storing anything. `readItems` matches rows
 * to stored items: rows without a match become new items, and matched rows count as updates only
 * if a text differs or the item had left. The outcome holds whole items, ready to be stored on
 * confirmation, next to text-only copies and counts for the user to look at.
 */
import { refuse } from '../../../requests/refusal';
import type { StoredRegistry, StoredRegistryItem } from '../data';
import { fieldsOf, newItem, storedTexts, textsOf } from '../item-fields';
import type { Outcome } from './data';
import { readItems } from './read-items';

/** Returns what importing a sheet of items would change in the registry. */
export function compareItems(
  registry: StoredRegistry,
  items: readonly StoredRegistryItem[],
  content: Uint8Array,
  settings: Record<string, unknown>,
): Outcome {
  // This runs before the sheet is read, so a missing choice is refused even if the sheet turns out
  // to add nobody.
  const contracts = chosenContracts(registry, settings);
  const models = fieldsOf(registry).map(({ model }) => model);
  const rows = readItems(registry, items, content, settings);

  const added = rows.filter(({ item }) => !item).map(({ texts }) => newItem(registry, texts, contracts));
  const updated = rows.flatMap(({ item, texts }) => {
    const known = item && textsOf(item);
    // A field that the stored item lacks counts as `''`, so an empty cell for it is no change. An
    // item that had left is restored even if all its texts are the same.
    return known && (item.hasLeft || models.some((model) => (known[model] ?? '') !== texts[model]))
      ? [{ ...item, ...storedTexts(texts), hasLeft: false }]
      : [];
  });
  // Membership is by object identity: `readItems` returns the very objects of `items`. New rows
  // contribute only `undefined`, which matches no item.
  const inSheet = new Set(rows.map(({ item }) => item));
  const isMissing = (item: StoredRegistryItem) => !item.hasLeft && !inSheet.has(item);
  const removed = settings.missing === 'remove' ? items.filter(isMissing) : [];

  const reviewed = (some: readonly StoredRegistryItem[]) =>
    some.map((item) => {
      const texts = textsOf(item);
      return Object.fromEntries(models.map((model) => [model, texts[model] ?? '']));
    });
  return {
    added,
    changed: [...updated, ...removed.map((item) => ({ ...item, hasLeft: true }))],
    review: {
      items: reviewed(added),
      total_count: added.length,
      updated_items: reviewed(updated),
      removed_items: reviewed(removed),
      total_count_removed: removed.length,
    },
    result: {
      total_count: added.length,
      updated_user_count: updated.length,
      removed_user_count: removed.length,
    },
  };
}

function chosenContracts({ modules }: StoredRegistry, { contract }: Record<string, unknown>): (1 | 2)[] {
  // The form sends text, so `'2'` gives `[2]` and an empty choice gives `[]`. An empty list is
  // accepted only in registries without the `contract_types` module.
  const chosen = ([1, 2] as const).filter((id) => String(id) === contract);
  return chosen.length > 0 || !modules.includes('contract_types')
    ? chosen
    : refuse('Scegli il contratto delle nuove persone.', 'Choose the contract of the new people.');
}
