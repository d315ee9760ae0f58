import { derived } from '../../data/derived';
import type { StoredBox } from '../boxes/data';
import { idsFrom } from '../boxes/tree';
import type { StoredMessage } from '../messages/data';
import { itemsOf, mayRead, messageWith } from '../messages/reading';
import type { Person } from '../people/data';
import { StoredItem, items } from './data';

const byId = derived([items], () => new Map(items.all.map((item) => [item.id, item])));

export const itemWith = (id: number): StoredItem | undefined => byId().get(id);

/** The message that brought it, with the groups that see this very item: somebody may have chosen others. */
export function messageOf({ messageId, groupIds }: StoredItem): StoredMessage {
  const message = messageWith(messageId)!;
  return groupIds ? { ...message, groupIds } : message;
}

export const maySee = (person: Person, item: StoredItem): boolean => mayRead(person, messageOf(item));

/** What somebody finds in a message, or in the viewer beside it. */
export const itemsFor = (person: Person, message: StoredMessage): StoredItem[] =>
  itemsOf(message).filter((item) => maySee(person, item));

/** What came with messages in a box, and perhaps in those below it. */
export function itemsIn(box: StoredBox, andBelow: boolean): StoredItem[] {
  const boxes = andBelow ? idsFrom(box) : new Set([box.id]);
  return items.all.filter(({ messageId }) => boxes.has(messageWith(messageId)!.boxId));
}
