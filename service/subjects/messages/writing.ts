import { wallClock } from '../../clock';
import { newId } from '../../data/kept';
import { required } from '../../requests/fields';
import { boxFor } from '../boxes/asked-box';
import { attachmentsFrom } from '../content/companions';
import { items } from '../content/data';
import { filesOf } from '../content/shared-files';
import type { Person } from '../people/data';
import { announceMessage, announceReply } from './announcements';
import { StoredMessage, StoredReply, messages } from './data';
import { messageFor } from './reading';
import { checkRoom, recipients } from './writing-rules';

type Fields = Record<string, unknown>;

/** Stores a new message in a box, and notifies everybody who can read it. */
export function writeMessage(author: Person, fields: Fields): StoredMessage {
  const box = boxFor(author, fields.objid);
  const groups = recipients(box, fields.to);
  const message: StoredMessage = {
    ...newText(author, fields),
    boxId: box.id,
    groupIds: groups.map(({ id }) => id),
    seenBy: [author.id],
    replies: [],
  };
  const brought = attachmentsFrom(fields, { author, groups });
  checkRoom(box, brought.flatMap(filesOf));
  messages.addFirst(message);
  if (brought.length > 0) {
    items.add(...brought.map((item) => ({ ...item, id: newId(), messageId: message.id })));
  }
  announceMessage(message);
  return message;
}

/** Stores a reply. Its author counts as having seen the message. */
export function writeReply(author: Person, fields: Fields): void {
  const message = messageFor(author, fields.msgid);
  const reply = newText(author, fields);
  messages.change(message, { ...asSeenBy(author, message), replies: [reply, ...message.replies] });
  announceReply(message, reply);
}

export const asSeenBy = (person: Person, message: StoredMessage): StoredMessage =>
  message.seenBy.includes(person.id) ? message : { ...message, seenBy: [...message.seenBy, person.id] };

/** Returns the text exactly as typed, including line breaks, or refuses if it is empty. */
function writtenText({ content }: Fields): string {
  // " @mail" at the end requests an e-mail as well. By itself it is no message.
  required(
    String(content ?? '').replace(/ @mail$/, ''),
    'Il messaggio è vuoto. Scrivi qualcosa prima di inviarlo.',
    'The message is empty. Write something before you send it.',
  );
  return String(content);
}

const newText = (author: Person, fields: Fields): StoredReply => ({
  id: newId(),
  authorId: author.id,
  date: wallClock(Date.now()),
  content: writtenText(fields),
});
