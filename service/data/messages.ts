import { data } from './current';
import { derived } from './derived';
import { groupedBy } from './grouped-by';
import type { Person, StoredItem, StoredMessage } from './model';

/** What the person wrote, and what went to one of their groups. Newest first. */
export function messagesFor(person: Person): StoredMessage[] {
  const own = new Set(
    data.groups.filter(({ members }) => members.includes(person.id)).map((group) => group.id),
  );
  return data.messages.filter(
    ({ authorId, groupIds }) => authorId === person.id || groupIds.some((id) => own.has(id)),
  );
}

const byMessage = derived(() => groupedBy(data.items, ({ messageId }) => messageId));

export const itemsOf = (message: StoredMessage): readonly StoredItem[] => byMessage().get(message.id) ?? [];
