/*
 * Builds the record of an item that came with a message, in the shape that its type calls for.
 * Most types only copy stored fields under the names of the contract. Tasks take a longer way,
 * since their record also depends on who reads it and who wrote the message.
 */
import type { Attachment, TaskAttachment } from '../../src/contract/attachments';
import { data } from '../data/current';
import { personWithId } from '../data/membership';
import type { Person, StoredItem, StoredMessage, StoredTask } from '../data/model';
import { seal } from '../tokens';
import { bit } from './bit';

export function attachmentRecord(item: StoredItem, message: StoredMessage, reader: Person): Attachment {
  const { id } = item;
  // There is no default case: under strict null checks, a new item type without a case here fails
  // to compile.
  switch (item.type) {
    case 'image':
    case 'private-image':
    case 'dropbox-image':
    case 'googledrive-image':
    case 'onedrive-image': {
      // One stored address serves as link, full image and thumbnail.
      const { type, address } = item;
      return { type, id, res_link: address, image_res: address, thumbnail: address };
    }
    case 'video-file':
      return { type: item.type, id, title: item.title, link: item.link };
    case 'youtube':
    case 'vimeo':
      return { type: item.type, id, link: item.link, res_link: item.still };
    case 'internal':
      return { type: item.type, id, filename: item.filename };
    case 'dropbox':
    case 'googledrive':
    case 'onedrive':
      return { type: item.type, id, filename: item.filename, link: item.link };
    // The only record without an `id`.
    case 'weblink':
      return { type: item.type, filename: item.filename, link: item.link };
    case 'power-bi': {
      const { type, title, reportId } = item;
      const embed_url = `https://reports.example/embed?report=${reportId}`;
      return { type, id, title, pbi: { embed_url, report_id: reportId, token: seal(reportId) } };
    }
    case 'blogging':
      return { type: item.type, id, title: item.title, content: item.content };
    case 'planner': {
      const { type, title, descr, start, end } = item;
      return { type, id, title, descr, start, end };
    }
    case 'task':
      // Authorship is that of the message, as the task itself is not asked for an author.
      return taskRecord(id, item, message.authorId === reader.id, reader);
  }
}

/**
 * With `homework`, the task is assigned to a group and its status is the reader's own answer, so
 * two readers can get different records. A reader without an answer gets an empty status. Without
 * `homework`, the name is that of the assigned person.
 */
function taskRecord(id: number, task: StoredTask, isAuthor: boolean, reader: Person): TaskAttachment {
  const { type, title, start, end, files, assignedTo, responsible, doneBy, homework } = task;
  return {
    type,
    id,
    title,
    link: '',
    start,
    deadline: end,
    end,
    done: bit(doneBy !== undefined),
    assigned_to_name: homework ? groupName(homework.groupId) : fullName(assignedTo),
    responsible_name: fullName(responsible),
    doneby_name: fullName(doneBy),
    task_type: homework ? 'homework' : 'tasks',
    task_homework_status: homework?.answers.get(reader.id) ?? '',
    is_admin_author: isAuthor ? 1 : 0,
    task_attachment: files.length > 0,
  };
}

const groupName = (groupId: number): string => data.groups.find(({ id }) => id === groupId)?.name ?? '';

/**
 * An open task has no `doneBy`, which gives an empty name here instead of a failed lookup.
 */
function fullName(personId: number | undefined): string {
  if (personId === undefined) {
    return '';
  }
  const { name, surname } = personWithId(personId);
  return `${name} ${surname}`;
}
