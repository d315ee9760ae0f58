import type { ContentItem } from '../../../src/contract/attachments';
import type { SingleContent } from '../../../src/contract/messages';
import { SERVED } from '../../pictures/addresses';
import type { StoredMessage } from '../messages/data';
import { mayRead, messageWith } from '../messages/reading';
import { messageRecord } from '../messages/records';
import type { Person } from '../people/data';
import { attachmentRecord } from './attachments';
import type { StoredItem } from './data';
import { itemsFor } from './items';

/**
 * Returns the message of an item, with everything else that came with it. Its text is left out if the reader can see
 * the item but not the message.
 */
export function singleContent(asked: StoredItem, reader: Person): SingleContent {
  const message = messageWith(asked.messageId)!;
  const record = messageRecord(message, reader);
  return {
    ...record,
    content: mayRead(reader, message) ? record.content : '',
    attachments: itemsFor(reader, message).map((item) => ({
      ...contentItem(item, message, reader),
      active: item.id === asked.id ? 1 : 0,
    })),
  };
}

function contentItem(item: StoredItem, message: StoredMessage, reader: Person): Omit<ContentItem, 'active'> {
  const record: Partial<ContentItem> = attachmentRecord(item, message, reader);
  const { link = '', res_link = '', content = '', pbi = null } = record;
  return {
    type: item.type,
    id: item.id,
    title: item.title ?? '',
    description: item.description ?? '',
    filename: filenameOf(item),
    preview_url: 'preview' in item ? item.preview : '',
    link,
    res_link,
    content,
    pbi,
  };
}

/** Pictures of the seed data have no file name, so the last part of their URL is used. */
function filenameOf(item: StoredItem): string {
  if ('filename' in item) {
    return item.filename;
  }
  const drawn = 'address' in item && SERVED.test(item.address) ? item.address.split('/').at(-1)! : '';
  return item.upload?.name ?? drawn;
}
