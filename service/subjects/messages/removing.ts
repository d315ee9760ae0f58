import { items } from '../content/data';
import { StoredMessage, messages } from './data';

/** Deletes messages, together with everything that came with them. */
export function removeMessages(isGone: (message: StoredMessage) => boolean): void {
  const gone = new Set(messages.all.filter(isGone).map(({ id }) => id));
  messages.remove(({ id }) => gone.has(id));
  items.remove(({ messageId }) => gone.has(messageId));
}
