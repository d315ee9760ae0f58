/*
 * Finds a task for a person and pairs it with its message, giving the same refusal for an absent
 * item, an item of another type and a task that the person may not see.
 */
import { refuse } from '../../requests/refusal';
import { itemWith, maySee, messageOf } from '../content/items';
import type { StoredMessage } from '../messages/data';
import type { Person } from '../people/data';
import type { TaskItem } from './data';

/** A task, with the message that it came with. */
export interface TaskWithMessage {
  task: TaskItem;
  message: StoredMessage;
}

/**
 * Callers need no null check, because `refuse` never returns.
 */
export function taskFor(user: Person, id: unknown): TaskWithMessage {
  const item = itemWith(Number(id));
  return item?.type === 'task' && maySee(user, item)
    ? { task: item, message: messageOf(item) }
    : refuse(
        'Questo task è stato eliminato o non è più condiviso con te.',
        'This task has been deleted, or is no longer shared with you.',
      );
}
