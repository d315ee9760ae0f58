/*
 * Looks up what a request names and hands back the stored record, or ends the request through
 * `refuse`, which doesn't return. Groups and editable boxes go through `boxFor`, so membership in
 * the box is settled before anything else is granted. Messages and replies share one lookup, and
 * the right to read is checked on the message even if the id names a reply.
 */
import { organizationsOf } from './data/acquaintance';
import { data } from './data/current';
import { itemWith, maySee, messageOf } from './data/items';
import { belongsTo, mayEdit } from './data/membership';
import { mayRead, messageWith } from './data/messages';
import type {
  Person,
  StoredBox,
  StoredGroup,
  StoredMessage,
  StoredOrganization,
  StoredReply,
} from './data/model';
import { boxWithId } from './data/tree';
import type { TaskItem } from './records/tasks';
import { refuse } from './refusal';

/*
 * What a request names, or a refusal: unknown ids, and what the person has no right to. Ids may be texts.
 */

export function boxFor(user: Person, id: unknown): StoredBox {
  const box = boxWithId(Number(id));
  return box && belongsTo(user, box)
    ? box
    : refuse(
        'Questo spazio non esiste, o non ne fai parte. Scegline un altro, o fatti invitare da un amministratore.',
        'This space does not exist, or you do not belong to it. Choose another, or ask an administrator to invite you.',
      );
}

/**
 * Membership is checked first, so an outsider gets the same refusal as for an unknown box, not the
 * one about administrators.
 */
export function editableBoxFor(user: Person, id: unknown): StoredBox {
  const box = boxFor(user, id);
  return mayEdit(user, box)
    ? box
    : refuse('Solo un amministratore può farlo.', 'Only an administrator can do this.');
}

export function groupFor(user: Person, id: unknown): StoredGroup {
  const group = data.groups.find((candidate) => candidate.id === Number(id));
  if (!group) {
    refuse('Questo gruppo non esiste.', 'There is no such group.');
  }
  // Called only for its refusal: a group is out of reach for whoever doesn't belong to its box.
  boxFor(user, group.boxId);
  return group;
}

export function messageFor(user: Person, id: unknown): StoredMessage {
  // The id of a reply can lead to its message too. Where only a message will do, a found reply
  // counts as gone.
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

/** With the message that brought it. */
export interface ToldTask {
  task: TaskItem;
  message: StoredMessage;
}

export function taskFor(user: Person, id: unknown): ToldTask {
  const item = itemWith(Number(id));
  // An item of another type is refused just like a missing task.
  return item?.type === 'task' && maySee(user, item)
    ? { task: item, message: messageOf(item) }
    : refuse('Questa attività non esiste più.', 'This task is gone.');
}

const refuseGone = (): never => refuse('Questo messaggio non esiste più.', 'This message is gone.');

export const organizationFor = (user: Person, id: unknown): StoredOrganization =>
  organizationsOf(user).find((one) => one.id === Number(id)) ??
  refuse('Questa organizzazione non esiste.', 'There is no such organization.');

/** By id or uid. */
export const personFor = (key: unknown): Person =>
  data.people.find(({ id, uid }) => uid === key || id === Number(key)) ??
  refuse('Questa persona non esiste.', 'There is no such person.');

/**
 * Returns `undefined` instead of refusing, so the caller chooses the answer. Only the given
 * address is lowercased, so stored ones must already be in lower case.
 */
export const personWithEmail = (email: unknown): Person | undefined =>
  data.people.find((person) => person.email === String(email).trim().toLowerCase());

export function emailAddress(given: unknown): string {
  const email = String(given ?? '')
    .trim()
    .toLowerCase();
  return /^[^\s@,;<>]+@[^\s@,;<>]+\.[^\s@,;<>.]+$/.test(email)
    ? email
    : refuse('Scrivi un indirizzo e-mail valido.', 'Enter a valid e-mail address.');
}

export function personWithPassword(email: unknown, password: unknown): Person {
  const person = personWithEmail(email);
  if (!person || person.password !== password) {
    refuse('Indirizzo e-mail o password non corretti.', 'Wrong e-mail address or password.');
  }
  return person;
}

/** A text that must be given. */
export function required(value: unknown, it: string, en: string): string {
  // Spaces alone count as empty and are refused, while the number 0 passes as "0".
  return String(value ?? '').trim() || refuse(it, en);
}
