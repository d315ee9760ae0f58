/*
 * Reads the attachment of a new message from the request and turns it into the content of items.
 * `attachmentsFrom` picks a reader by the family and type that the client sends, and the reader
 * checks the fields and refuses what it can't accept. Files are taken over in the name of the
 * author, while the people and groups chosen for a task must be among the recipients of the
 * message. The helpers at the end turn unknown input into texts, lists and times, so that the
 * readers can cope with missing fields.
 */
import { wallClock } from '../../clock';
import { newId } from '../../data/kept';
import { openAddress } from '../../pictures/addresses';
import { webAddress } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import { identityIdOf } from '../../storage/identity-pool';
import { opens, takeOver } from '../../storage/uploads';
import type { StoredGroup } from '../groups/data';
import { peopleIn } from '../groups/membership';
import type { Person } from '../people/data';
import type { StoredTask } from '../tasks/data';
import type { ItemContent } from './data';

type Fields = Record<string, unknown>;

/** Author of a message, and the groups that it goes to. */
interface Sent {
  /**
   * Uploads are looked up under the identity of this person, and never under one named in the
   * request.
   */
  author: Person;
  groups: readonly StoredGroup[];
}

/**
 * Functions that read an attachment of a new message from the request. The keys are the family and type that the client
 * sends.
 */
const attachmentReaders = new Map<string, (attachment: Fields, sent: Sent) => ItemContent[]>([
  ['media image', pictures],
  ['media video-file', film],
  ['media youtube', filmElsewhere],
  ['media vimeo', filmElsewhere],
  ['media dropbox-image', pictureElsewhere],
  ['media googledrive-image', pictureElsewhere],
  ['media onedrive-image', pictureElsewhere],
  ['files internal', documents],
  ['files dropbox', documentElsewhere],
  ['files googledrive', documentElsewhere],
  ['files onedrive', documentElsewhere],
  ['files weblink', documentElsewhere],
  ['files power-bi', report],
  ['blogging blogging', note],
  ['task tasks', task],
  ['task homework', homework],
  ['planner planner', event],
]);

export function attachmentsFrom({ extracontent, extradata }: Fields, sent: Sent): ItemContent[] {
  // Without a family there is no attachment, even if `extradata` is filled.
  if (!extracontent) {
    return [];
  }
  // `Object` turns a missing `extradata` into an empty object. The key then ends in "undefined",
  // which no reader has, so the user gets the refusal below instead of a failure on reading
  // `type`.
  const attachment: Fields = Object(extradata);
  const read =
    attachmentReaders.get(`${extracontent} ${attachment.type}`) ??
    refuse(
      'Non è ancora possibile inviare questo tipo di allegato. Rimuovilo e invia di nuovo il messaggio.',
      "This type of attachment can't be sent yet. Remove it, then send the message again.",
    );
  return read(attachment, sent);
}

/**
 * Several files become several items of one message, as in `documents`. The readers for links
 * return a single item.
 */
function pictures({ attachments }: Fields, { author }: Sent): ItemContent[] {
  return uploads(attachments, author).map((upload) => ({
    type: 'image',
    title: upload.name,
    address: openAddress(),
    upload,
  }));
}

function film({ link, file_key, filename }: Fields, { author }: Sent): ItemContent[] {
  const upload = uploadedBy(author, { file_key, filename });
  // The link from the client serves only this check. The stored item gets an address of its own
  // from `openAddress`.
  if (!opens(link, file_key)) {
    refuse(
      'Il link del video è scaduto. Rimuovi il video e allegalo di nuovo.',
      'The link to the video has expired. Remove the video, then attach it again.',
    );
  }
  return [{ type: 'video-file', title: upload.name, address: openAddress(), upload }];
}

function filmElsewhere({ type, link }: Fields): ItemContent[] {
  // The keys of the map let only two types reach this reader, so `type` is one of them at run
  // time. The cast names just one to satisfy the compiler, and the other readers for links do the
  // same.
  return [{ type: type as 'youtube', address: webAddress(link), still: '' }];
}

function pictureElsewhere({ type, title, res_link, link }: Fields): ItemContent[] {
  return [
    {
      type: type as 'dropbox-image',
      title: trimmed(title),
      address: webAddress(res_link),
      link: webAddress(link),
    },
  ];
}

function documents({ attachments }: Fields, { author }: Sent): ItemContent[] {
  return uploads(attachments, author).map((upload) => ({
    type: 'internal',
    filename: upload.name,
    preview: openAddress(),
    upload,
  }));
}

function documentElsewhere({ type, link, filename }: Fields): ItemContent[] {
  return [{ type: type as 'weblink', link: webAddress(link), filename: trimmed(filename) }];
}

/** Users may type the URL of a report without "https://". */
function report({ title, link, pbi_report_id }: Fields): ItemContent[] {
  // The pattern matches the empty start of a link unless `http:` or `https:` follows, in upper or
  // lower case, so an existing scheme isn't doubled. Trimming has to come first, because a leading
  // space would hide the scheme from the pattern.
  return [
    {
      type: 'power-bi',
      title: trimmed(title),
      reportId: trimmed(pbi_report_id || ''),
      link: webAddress(trimmed(link).replace(/^(?!https?:)/i, 'https://')),
    },
  ];
}

function note({ title, content }: Fields): ItemContent[] {
  // Either of the two is enough, so a note may have content but no title.
  checkWritten(title, content);
  return [{ type: 'blogging', title: trimmed(title), content: String(content ?? '') }];
}

function event({ title, descr, start, end }: Fields): ItemContent[] {
  checkWritten(title, descr);
  return [{ type: 'planner', title: trimmed(title), descr: trimmed(descr), ...period(start, end) }];
}

function task(attachment: Fields, sent: Sent): [StoredTask] {
  return [{ ...anyTask(attachment, sent), assignedTo: recipient(attachment.assigned_to, sent) }];
}

/**
 * Homework goes to one group instead of one person, and starts without answers.
 */
function homework(attachment: Fields, sent: Sent): [StoredTask] {
  const groupId = studentGroup(attachment.assigned_to_group, sent);
  return [{ ...anyTask(attachment, sent), homework: { groupId, answers: [] } }];
}

/**
 * `Number` accepts the id as a number or as text, so 12 and "12" find the same group. A missing id
 * becomes NaN, which equals nothing, and is refused.
 */
export function studentGroup(id: unknown, { groups }: Sent): number {
  const group =
    groups.find((candidate) => candidate.id === Number(id)) ??
    refuse(
      'Assegna il compito a uno dei gruppi destinatari.',
      'Assign the homework to one of the groups that receive it.',
    );
  return group.id;
}

/**
 * Builds what tasks and homework have in common; the callers add who has to do it. Files are
 * optional here, so this uses `listed` directly instead of `uploads`, which refuses an empty list.
 */
function anyTask({ title, text, start, end, attachments, responsible }: Fields, sent: Sent): StoredTask {
  checkWritten(title, text);
  const files = listed(attachments).map((file) => uploadedBy(sent.author, file));
  return {
    type: 'task',
    title: trimmed(title),
    text: trimmed(text),
    ...period(start, end),
    files: files.map((upload) => ({ id: newId(), filename: upload.name, upload })),
    responsible: recipient(responsible, sent),
  };
}

/** Returns the id of a person who was chosen for a task. Only members of the recipient groups can read the task. */
export function recipient(id: unknown, { groups }: Pick<Sent, 'groups'>): number | undefined {
  // An empty text is nobody, but 0 is somebody who doesn't exist.
  if ((id ?? '') === '') {
    return undefined;
  }
  const person =
    peopleIn(groups).find((candidate) => candidate.id === Number(id)) ??
    refuse(
      "Una delle persone scelte per il task non è tra i destinatari. Scegline un'altra o aggiungi un gruppo di cui fa parte.",
      "One of the people chosen for the task isn't among the recipients. Choose someone else, or add a group they belong to.",
    );
  return person.id;
}

function uploads(attachments: unknown, author: Person): File[] {
  const files = listed(attachments);
  return files.length > 0
    ? files.map((file) => uploadedBy(author, file))
    : refuse('Allega almeno un file.', 'Attach at least one file.');
}

/**
 * Anything but an array counts as no files. `Object` turns a null entry into an empty object,
 * which `uploadedBy` can destructure.
 */
const listed = (attachments: unknown): Fields[] =>
  Array.isArray(attachments) ? attachments.map(Object) : [];

/**
 * Every file in this module is taken over through this function, so the prefix always comes from
 * the identity of the author. The request supplies only the key and the name.
 */
const uploadedBy = (author: Person, { file_key, filename }: Fields): File =>
  takeOver(`${identityIdOf(author)}/`, file_key, filename);

/**
 * One text with more than white space is enough: a blank title with a description passes, two
 * blank texts are refused.
 */
function checkWritten(...texts: unknown[]): void {
  if (!texts.some(trimmed)) {
    refuse(
      "L'allegato è vuoto. Inserisci almeno un titolo.",
      'The attachment is empty. Enter at least a title.',
    );
  }
}

const period = (start: unknown, end: unknown) => ({ start: moment(start), end: moment(end) });

/** Converts a time from the client to local time. Start and end are optional, so an empty time stays empty. */
export function moment(time: unknown): string {
  // An empty time gives NaN as well, so the check also asks whether `time` was filled. A text of
  // spaces counts as filled and is refused.
  const instant = Date.parse(trimmed(time));
  if (time && Number.isNaN(instant)) {
    refuse("Questa data non esiste. Scegline un'altra.", "This date doesn't exist. Choose another one.");
  }
  return time ? wallClock(instant) : '';
}

/**
 * Only null and undefined become an empty text; the number 0 becomes "0".
 */
const trimmed = (text: unknown): string => String(text ?? '').trim();
