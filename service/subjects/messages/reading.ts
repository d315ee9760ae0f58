import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import { refuse } from '../../requests/refusal';
import { StoredBox, boxes } from '../boxes/data';
import { boxWithId, idsFrom } from '../boxes/tree';
import { StoredItem, items } from '../content/data';
import { StoredGroup, groups } from '../groups/data';
import { mayEdit, peopleIn } from '../groups/membership';
import { Person, personWithId } from '../people/data';
import { StoredMessage, StoredReply, messages } from './data';

const groupsById = derived([groups], () => new Map(groups.all.map((group) => [group.id, group])));

/**
 * Messages by their own id and by those of their replies. Filled in a loop, which is faster for thousands of messages.
 */
const byId = derived([messages], () => {
  const found = new Map<number, StoredMessage>();
  for (const message of messages.all) {
    found.set(message.id, message);
    message.replies.forEach(({ id }) => found.set(id, message));
  }
  return found;
});

const itemsByMessage = derived([items], () => groupedBy(items.all, ({ messageId }) => messageId));

/** Results of `messagesFor` by person and box. Cached, because each page of a list needs the same result. */
const lists = derived([messages, groups, boxes], () => new Map<string, readonly StoredMessage[]>());

/** Messages that the person wrote or may read as a group member. With `box`, only those in this box and below it. */
export function messagesFor(person: Person, box?: StoredBox): readonly StoredMessage[] {
  const key = `${person.id} ${box?.id}`;
  const known = lists().get(key);
  if (known) {
    return known;
  }
  const within = box && idsFrom(box);
  const found = messages.all.filter(
    (message) => (!within || within.has(message.boxId)) && mayRead(person, message),
  );
  lists().set(key, found);
  return found;
}

export function mayRead(person: Person, message: StoredMessage): boolean {
  return (
    message.authorId === person.id || recipientsOf(message).some(({ members }) => members.includes(person.id))
  );
}

export const mayDelete = (person: Person, { authorId, boxId }: StoredMessage): boolean =>
  authorId === person.id || mayEdit(person, boxWithId(boxId)!);

/** Only the author of a message may see who has read it. */
export const maySeeReaders = (person: Person, { authorId }: StoredMessage): boolean => authorId === person.id;

/** Everybody who can read the message, including its author. */
export function readersOf(message: StoredMessage): Person[] {
  const people = peopleIn(recipientsOf(message));
  const author = personWithId(message.authorId);
  return people.includes(author) ? people : [...people, author];
}

/** Finds a message by its own id, or by the id of one of its replies. */
export const messageWith = (id: number): StoredMessage | undefined => byId().get(id);

export const itemsOf = (message: StoredMessage): readonly StoredItem[] =>
  itemsByMessage().get(message.id) ?? [];

/** Groups that the message was sent to, as far as they still exist. */
export const recipientsOf = ({ groupIds }: StoredMessage): StoredGroup[] =>
  groupIds.map((id) => groupsById().get(id)).filter((group) => group !== undefined);

export function messageFor(user: Person, id: unknown): StoredMessage {
  const { message, reply } = writtenFor(user, id);
  return reply ? refuseGone() : message;
}

/** Finds a message by its id, or a reply together with its message. Some requests accept either. */
export function writtenFor(user: Person, id: unknown): { message: StoredMessage; reply?: StoredReply } {
  const message = messageWith(Number(id));
  return message && mayRead(user, message)
    ? { message, reply: message.replies.find((reply) => reply.id === Number(id)) }
    : refuseGone();
}

const refuseGone = (): never =>
  refuse(
    'Questo messaggio è stato eliminato o non è più condiviso con te.',
    'This message has been deleted, or is no longer shared with you.',
  );
