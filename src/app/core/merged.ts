export interface Identified {
  id: number | string;
}

/** Known items change where they stand, new ones are added at the end. One without an id is no item. */
export function merged<Item extends Identified>(
  held: readonly Item[],
  items: readonly Item[],
  change: (known: Item, item: Item) => Item,
): readonly Item[] {
  const all = new Map(held.map((item) => [String(item.id), item]));
  for (const item of items.filter(({ id }) => id)) {
    const known = all.get(String(item.id));
    all.set(String(item.id), known ? change(known, item) : item);
  }
  return [...all.values()];
}
