import { derived } from '../../data/derived';
import type { StoredBox } from '../boxes/data';
import { idsFrom } from '../boxes/tree';
import type { StoredMessage } from '../messages/data';
import { itemsOf, mayRead, messageWith } from '../messages/reading';
import type { Person } from '../people/data';
import { StoredItem, items } from './data';

const byId = derived([items], () => new Map(items.all.map((item) => [item.id, item])));

export const itemWith = (id: number): StoredItem | undefined => byId().get(id);

/**
 * Returns the message that an item came with. `groupIds` are the groups that can see the item: users may have changed
 * them.
 */
export function messageOf({ messageId, groupIds }: StoredItem): StoredMessage {
  const message = messageWith(messageId)!;
  return groupIds ? { ...message, groupIds } : message;
}

export const maySee = (person: Person, item: StoredItem): boolean => mayRead(person, messageOf(item));

/** Items of a message that the person can see. */
export const itemsFor = (person: Person, message: StoredMessage): StoredItem[] =>
  itemsOf(message).filter((item) => maySee(person, item));

/** Items of all messages in a box, optionally including the contexts below. */
export function itemsIn(box: StoredBox, andBelow: boolean): StoredItem[] {
  const boxes = andBelow ? idsFrom(box) : new Set([box.id]);
  return items.all.filter(({ messageId }) => boxes.has(messageWith(messageId)!.boxId));
}
