/*
 * Turns stored messages, replies and groups into the records that the client gets. A message
 * record is worked out for one reader, whose rights and seen state it carries, while a reply
 * record is the same for everybody. Both start from the same shared fields.
 */
import { families } from '../../../src/contract/families';
import type { SharedGroup } from '../../../src/contract/groups';
import type { Message, Reply } from '../../../src/contract/messages';
import { bit } from '../../requests/bit';
import { boxWithId, oxelOf } from '../boxes/tree';
import { attachmentRecord } from '../content/attachments';
import { itemsFor } from '../content/items';
import type { StoredGroup } from '../groups/data';
import { Person, personWithId } from '../people/data';
import type { StoredMessage, StoredReply } from './data';
import { mayDelete, maySeeReaders } from './reading';

/**
 * The box of the message must exist. Spreading `false` adds nothing, so `seen_permission` is
 * missing, not 0, for readers other than the author. The first item alone decides `extratype`,
 * which is empty without items.
 */
export function messageRecord(message: StoredMessage, reader: Person): Message {
  const box = boxWithId(message.boxId)!;
  const oxel = oxelOf(box);
  const items = itemsFor(reader, message);
  return {
    ...written(message),
    objid: box.id,
    objname: box.name,
    contexticon: box.icon,
    placeid: oxel.id,
    placename: oxel.name,
    placeicon: oxel.icon,
    delperm: bit(mayDelete(reader, message)),
    ...(maySeeReaders(reader, message) && { seen_permission: 1 }),
    message_seen: message.seenBy.includes(reader.id) ? 1 : 0,
    extratype: items.length > 0 ? families[items[0].type] : '',
    attachments: items.map((item) => attachmentRecord(item, message, reader)),
  };
}

/**
 * Nothing checks that the reply belongs to `message`, so callers must pass a matching pair.
 */
export const replyRecord = (reply: StoredReply, message: StoredMessage): Reply => ({
  ...written(reply),
  replyto: String(message.id),
});

export const sharedGroup = ({ id, name }: StoredGroup, shared: boolean): SharedGroup => ({
  id,
  name,
  targetin: shared ? 1 : 0,
});

/** Fields that messages and replies have in common. */
function written({ id, content, date, authorId }: StoredReply) {
  // Names come from the person, not from the message.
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
