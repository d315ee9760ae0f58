import type { ContentItem } from '../../contract/attachments';
import { sameId } from './ids';

/** What somebody has changed of a thing that came with a message. */
export type ItemChange = Pick<ContentItem, 'type' | 'id'> & Partial<ContentItem>;

/** The same list when that thing is not among them. */
export function withChange<Item extends { type: ContentItem['type']; id?: number }>(
  items: Item[],
  change: ItemChange,
): Item[] {
  const isChanged = ({ type, id }: Item) => type === change.type && sameId(id, change.id);
  return items.some(isChanged)
    ? items.map((item) => (isChanged(item) ? { ...item, ...change } : item))
    : items;
}
