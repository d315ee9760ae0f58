/*
 * Changes the shared `data` by replacing records and lists instead of modifying them. An object
 * fetched earlier therefore keeps its old state, and callers go on with the returned one or look
 * it up again.
 */
import { data } from './current';
import type { StoredBox, StoredGroup, StoredItem, StoredMessage } from './model';

/**
 * The copy starts from the `box` passed in, not from the stored one, so an outdated object would
 * bring back its old fields.
 */
export function changeBox(box: StoredBox, changes: Partial<StoredBox>): StoredBox {
  const changed = { ...box, ...changes };
  data.boxes = data.boxes.map((other) => (other.id === box.id ? changed : other));
  return changed;
}

export function changeGroup(group: StoredGroup, changes: Partial<StoredGroup>): StoredGroup {
  const changed = { ...group, ...changes };
  data.groups = data.groups.map((other) => (other.id === group.id ? changed : other));
  return changed;
}

export function changeMessages(
  ids: readonly number[],
  changed: (message: StoredMessage) => StoredMessage,
): void {
  data.messages = data.messages.map((message) => (ids.includes(message.id) ? changed(message) : message));
}

/**
 * Replaces the whole item in its place. An unknown id adds nothing.
 */
export function changeItem(changed: StoredItem): void {
  data.items = data.items.map((item) => (item.id === changed.id ? changed : item));
}

export function removeItem({ id }: StoredItem): void {
  data.items = data.items.filter((item) => item.id !== id);
}

/** What came with a message goes with it. */
export function removeMessages(isGone: (message: StoredMessage) => boolean): void {
  // Collected before the messages go, because items know their message only by `messageId`.
  const gone = new Set(data.messages.filter(isGone).map(({ id }) => id));
  data.messages = data.messages.filter(({ id }) => !gone.has(id));
  data.items = data.items.filter(({ messageId }) => !gone.has(messageId));
}

/** Into the groups that `belongs` says yes to, out of those it says no to; without an answer all stays. */
export function regroup(personId: number, belongs: (group: StoredGroup) => boolean | undefined): void {
  data.groups = data.groups.map((group) => {
    // Asked for the groups of all boxes. `??` lets `false` count as an answer, while `undefined`
    // keeps the present membership.
    const wanted = belongs(group) ?? group.members.includes(personId);
    if (wanted === group.members.includes(personId)) {
      return group;
    }
    const others = group.members.filter((member) => member !== personId);
    return { ...group, members: wanted ? [...others, personId] : others };
  });
}
