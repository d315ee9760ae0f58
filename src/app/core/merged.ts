import type { AnyId } from './ids';

export interface Identified {
  id: AnyId;
}

/** Updates known items in place and appends new ones. Items without an id are ignored. */
export function merged<Item extends Identified>(
  existing: readonly Item[],
  items: readonly Item[],
  change: (known: Item, item: Item) => Item,
): readonly Item[] {
  const all = new Map(existing.map((item) => [item.id, item]));
  for (const item of items.filter(({ id }) => id)) {
    const known = all.get(item.id);
    all.set(item.id, known ? change(known, item) : item);
  }
  return [...all.values()];
}
