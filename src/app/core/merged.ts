export interface Identified {
  id: number | string;
}

/** Updates known items in place and appends new ones. Items without an id are ignored. */
export function merged<Item extends Identified>(
  existing: readonly Item[],
  items: readonly Item[],
  change: (known: Item, item: Item) => Item,
): readonly Item[] {
  const all = new Map(existing.map((item) => [String(item.id), item]));
  for (const item of items.filter(({ id }) => id)) {
    const known = all.get(String(item.id));
    all.set(String(item.id), known ? change(known, item) : item);
  }
  return [...all.values()];
}
