import { items } from '../content/data';
import { StoredMessage, messages } from './data';

/** Deletes messages, together with everything that came with them. */
export function removeMessages(isGone: (message: StoredMessage) => boolean): void {
  const removedIds = new Set(messages.all.filter(isGone).map(({ id }) => id));
  messages.remove(({ id }) => removedIds.has(id));
  items.remove(({ messageId }) => removedIds.has(messageId));
}
