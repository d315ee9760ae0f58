/*
 * Builds the records of messages and replies that a reader gets. Both start from the same fields
 * about text and author; a message then adds its box, the oxel of that box, the reader's rights
 * and its attachments. A reply adds only the id of the message that it answers.
 */
import type { Attachment, Message, Reply, SharedGroup } from '../../src/contract/records';
import { mayEdit, personWithId } from '../data/membership';
import { itemsOf } from '../data/messages';
import type { Person, StoredGroup, StoredItem, StoredMessage, StoredReply } from '../data/model';
import { boxWithId, oxelOf } from '../data/tree';
import { bit } from './bit';

/**
 * Keyed by every item type, so a new type doesn't compile until it has an entry here.
 */
const families: Record<StoredItem['type'], Message['extratype']> = {
  image: 'media',
  internal: 'files',
  weblink: 'files',
  blogging: 'blogging',
  planner: 'planner',
  task: 'task',
};

/**
 * The first item alone decides `extratype`: an image followed by a weblink gives "media", and no
 * items give an empty text. `seen_permission` is present only for the author, because spreading
 * `false` adds no key. The box of the message must exist, as its lookup is not checked.
 */
export function messageRecord(message: StoredMessage, reader: Person): Message {
  const box = boxWithId(message.boxId)!;
  const oxel = oxelOf(box);
  const items = itemsOf(message);
  const isAuthor = message.authorId === reader.id;
  return {
    ...written(message),
    objid: box.id,
    objname: box.name,
    contexticon: box.icon,
    placeid: oxel.id,
    placename: oxel.name,
    placeicon: oxel.icon,
    delperm: bit(isAuthor || mayEdit(reader, box)),
    ...(isAuthor && { seen_permission: 1 }),
    message_seen: message.seenBy.includes(reader.id) ? 1 : 0,
    extratype: items.length > 0 ? families[items[0].type] : '',
    attachments: items.map(attachmentRecord),
  };
}

/**
 * `replyto` is text, like the `id` that `written` gives the message, so the two can be compared
 * directly.
 */
export const replyRecord = (reply: StoredReply, message: StoredMessage): Reply => ({
  ...written(reply),
  replyto: String(message.id),
});

export const sharedGroup = ({ id, name }: StoredGroup, shared: boolean): SharedGroup => ({
  id,
  name,
  groupname: name,
  targetin: shared ? 1 : 0,
});

/** What messages and replies have in common. */
function written({ id, content, date, authorId }: StoredReply) {
  // The author must still be found among the people, even for old messages.
  const { name, surname, uid, image } = personWithId(authorId);
  return {
    id: String(id),
    content,
    date,
    author: `${name} ${surname}`,
    author_id: authorId,
    authoruid: uid,
    authorimage: image,
  };
}

/**
 * Each item type needs its own case, as no default catches a new one.
 */
function attachmentRecord(item: StoredItem): Attachment {
  const { id } = item;
  switch (item.type) {
    case 'image':
      return {
        type: item.type,
        id,
        res_link: item.address,
        image_res: item.address,
        thumbnail: item.address,
      };
    case 'internal':
      return { type: item.type, id, filename: item.filename };
    case 'weblink':
      return { type: item.type, filename: item.filename, link: item.link };
    case 'blogging':
      return { type: item.type, id, title: item.title, content: item.content };
    case 'planner': {
      const { type, title, descr, start, end } = item;
      return { type, id, title, descr, start, end };
    }
    case 'task':
      return taskRecord(item);
  }
}

/**
 * Takes no reader, so everybody gets the same record of a task. `deadline` and `end` carry the
 * same stored value.
 */
function taskRecord(task: StoredItem & { type: 'task' }): Attachment {
  const { type, id, title, start, end, doneBy } = task;
  return {
    type,
    id,
    title,
    link: '',
    start,
    deadline: end,
    end,
    done: bit(doneBy !== undefined),
    assigned_to_name: fullName(task.assignedTo),
    responsible_name: fullName(task.responsible),
    doneby_name: doneBy === undefined ? '' : fullName(doneBy),
    task_type: 'tasks',
    task_homework_status: '',
    is_admin_author: 0,
    task_attachment: false,
  };
}

/**
 * Takes no `undefined`, so the caller has to test `doneBy` first.
 */
function fullName(personId: number): string {
  const { name, surname } = personWithId(personId);
  return `${name} ${surname}`;
}
