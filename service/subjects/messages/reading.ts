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

/** Found by its own id and by the ids of its replies. Set one by one: there are thousands after each change. */
const byId = derived([messages], () => {
  const found = new Map<number, StoredMessage>();
  for (const message of messages.all) {
    found.set(message.id, message);
    message.replies.forEach(({ id }) => found.set(id, message));
  }
  return found;
});

const itemsByMessage = derived([items], () => groupedBy(items.all, ({ messageId }) => messageId));

/** By person and box: whoever pages through a list asks for the same one again and again. */
const lists = derived([messages, groups, boxes], () => new Map<string, readonly StoredMessage[]>());

/** What the person wrote, and what went to one of their groups: in the box and below it, or anywhere. */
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

/** Who has seen it is for its author alone. */
export const maySeeReaders = (person: Person, { authorId }: StoredMessage): boolean => authorId === person.id;

/** Everybody who finds the message in their lists. */
export function readersOf(message: StoredMessage): Person[] {
  const people = peopleIn(recipientsOf(message));
  const author = personWithId(message.authorId);
  return people.includes(author) ? people : [...people, author];
}

/** The message with that id, or the one that the reply with that id answers. */
export const messageWith = (id: number): StoredMessage | undefined => byId().get(id);

export const itemsOf = (message: StoredMessage): readonly StoredItem[] =>
  itemsByMessage().get(message.id) ?? [];

/** The groups that it went to, as far as they still exist. */
export const recipientsOf = ({ groupIds }: StoredMessage): StoredGroup[] =>
  groupIds.map((id) => groupsById().get(id)).filter((group) => group !== undefined);

export function messageFor(user: Person, id: unknown): StoredMessage {
  const { message, reply } = writtenFor(user, id);
  return reply ? refuseGone() : message;
}

/** A message, or a reply with the message that it answers: some requests name either. */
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
