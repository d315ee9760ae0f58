/*
 * Takes in new messages and replies: finds the box or message that the author can reach, builds
 * the record, stores it and then announces it. In `writeMessage`, all checks come before the first
 * change of `data`, so a refused message leaves nothing behind. Lists are replaced by new ones
 * rather than changed in place, with the newest message or reply first.
 */
import { announceMessage, announceReply } from './announcements';
import { wallClock } from './clock';
import { companionsFrom } from './companions';
import { changeMessages } from './data/changes';
import { data, newId } from './data/current';
import type { Person, StoredMessage, StoredReply } from './data/model';
import { filesOf } from './data/shared-files';
import { boxFor, messageFor, required } from './reach';
import { checkMayWrite, checkRoom, recipients } from './writing-rules';

type Fields = Record<string, unknown>;

/** Stores what somebody writes in a box, and tells those who can read it. */
export function writeMessage(author: Person, fields: Fields): StoredMessage {
  const box = boxFor(author, fields.objid);
  checkMayWrite(author, box);
  const groups = recipients(box, fields.to);
  const message: StoredMessage = {
    ...newText(author, fields),
    boxId: box.id,
    groupIds: groups.map(({ id }) => id),
    seenBy: [author.id],
    replies: [],
  };
  const items = companionsFrom(fields, { author, groups });
  checkRoom(box, items.flatMap(filesOf));
  data.messages = [message, ...data.messages];
  // Only here do the items get their own ids and the id of the message that they belong to.
  if (items.length > 0) {
    data.items = [...data.items, ...items.map((item) => ({ ...item, id: newId(), messageId: message.id }))];
  }
  announceMessage(message);
  return message;
}

/** Whoever answers a message has seen it. */
export function writeReply(author: Person, fields: Fields): void {
  const message = messageFor(author, fields.msgid);
  const reply = newText(author, fields);
  changeMessages([message.id], () => ({
    ...asSeenBy(author, message),
    replies: [reply, ...message.replies],
  }));
  announceReply(message, reply);
}

/**
 * Returns the same object if the person is already listed, so that no id appears twice in
 * `seenBy`.
 */
export const asSeenBy = (person: Person, message: StoredMessage): StoredMessage =>
  message.seenBy.includes(person.id) ? message : { ...message, seenBy: [...message.seenBy, person.id] };

/** Just as it was written, line breaks included. */
function writtenText({ content }: Fields): string {
  // That word asks for an e-mail as well, and says nothing to anybody.
  required(
    String(content ?? '').replace(/ @mail$/, ''),
    'Non c’è ancora niente da inviare: scrivi qualche parola.',
    'There is nothing to send yet: write a few words.',
  );
  return String(content);
}

const newText = (author: Person, fields: Fields): StoredReply => ({
  id: newId(),
  authorId: author.id,
  date: wallClock(Date.now()),
  content: writtenText(fields),
});
