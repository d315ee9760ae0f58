import { announceMessage, announceReply } from './announcements';
import { wallClock } from './clock';
import { changeMessages } from './data/changes';
import { data, newId } from './data/current';
import { groupsOf, mayWrite } from './data/membership';
import type { ItemContent, Person, StoredBox, StoredMessage, StoredReply } from './data/model';
import { boxFor, messageFor, required } from './reach';
import { refuse } from './refusal';

type Fields = Record<string, unknown>;

/** What comes with a new message, by the family that the client names. */
const companions = new Map<string, (extradata: Fields) => ItemContent[]>([['', () => []]]);

/** Stores what somebody writes in a box, and tells those who can read it. */
export function writeMessage(author: Person, fields: Fields): StoredMessage {
  const box = boxFor(author, fields.objid);
  if (!mayWrite(author, box)) {
    refuse('Qui gli ospiti possono solo leggere e rispondere.', 'Guests can only read and reply here.');
  }
  const bring =
    companions.get(String(fields.extracontent ?? '')) ??
    refuse('Questo allegato non si può ancora inviare.', 'This attachment cannot be sent yet.');
  const message: StoredMessage = {
    ...newText(author, fields),
    boxId: box.id,
    groupIds: recipients(box, fields.to),
    seenBy: [author.id],
    replies: [],
  };
  const items = bring(Object(fields.extradata));
  data.messages = [message, ...data.messages];
  data.items = [...data.items, ...items.map((item) => ({ ...item, id: newId(), messageId: message.id }))];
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

export const asSeenBy = (person: Person, message: StoredMessage): StoredMessage =>
  message.seenBy.includes(person.id) ? message : { ...message, seenBy: [...message.seenBy, person.id] };

/** Just as it was written, line breaks included. */
function writtenText({ content }: Fields): string {
  required(content, 'Scrivi un messaggio.', 'Write a message.');
  return String(content);
}

const newText = (author: Person, fields: Fields): StoredReply => ({
  id: newId(),
  authorId: author.id,
  date: wallClock(Date.now()),
  content: writtenText(fields),
});

function recipients(box: StoredBox, to: unknown): number[] {
  const chosen = Array.isArray(to) ? to.map((group) => Number(Object(group).id)) : [];
  const active = groupsOf(box.id).filter((group) => group.active);
  if (chosen.length === 0 || !chosen.every((wanted) => active.some(({ id }) => id === wanted))) {
    refuse(
      'Scegli almeno un gruppo attivo in questo spazio.',
      'Choose at least one active group of this space.',
    );
  }
  return chosen;
}
