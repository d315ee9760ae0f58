import { data } from './current';
import { derived } from './derived';
import { groupedBy } from './grouped-by';
import { mayEdit, peopleIn, personWithId } from './membership';
import type { Person, StoredBox, StoredGroup, StoredItem, StoredMessage } from './model';
import { boxWithId, idsFrom } from './tree';

const groupsById = derived(['groups'], () => new Map(data.groups.map((group) => [group.id, group])));

/** Found by its own id and by the ids of its replies. */
const byId = derived(
  ['messages'],
  () =>
    new Map(data.messages.flatMap((message) => [message, ...message.replies].map(({ id }) => [id, message]))),
);

const itemsByMessage = derived(['items'], () => groupedBy(data.items, ({ messageId }) => messageId));

/** By person and box: whoever pages through a list asks for the same one again and again. */
const lists = derived(['messages', 'groups', 'boxes'], () => new Map<string, readonly StoredMessage[]>());

/** What the person wrote, and what went to one of their groups: in the box and below it, or anywhere. */
export function messagesFor(person: Person, box?: StoredBox): readonly StoredMessage[] {
  const key = `${person.id} ${box?.id}`;
  const known = lists().get(key);
  if (known) {
    return known;
  }
  const boxes = box && idsFrom(box);
  const found = data.messages.filter(
    (message) => (!boxes || boxes.has(message.boxId)) && mayRead(person, message),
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
