/*
 * Answers requests for lists of messages, for the replies to one message and for the groups it is
 * shared with. A list is narrowed step by step: what the person may read, the box, the search, the
 * position relative to `last_id`, and finally one page. Records are built for the messages of that
 * page only.
 */
import type { Message } from '../../src/contract/records';
import { data } from '../data/current';
import { personWithId } from '../data/membership';
import type { Person, StoredMessage } from '../data/model';
import { messagesFor } from '../data/messages';
import { idsFrom } from '../data/tree';
import type { Family, SignedInAsk } from '../family';
import { pageOf } from '../lists';
import { boxFor, messageFor } from '../reach';
import { messageRecord, replyRecord, sharedGroup } from '../records/messages';

type Query = SignedInAsk['query'];

/** Reading messages and their replies. */
export const messages: Family = {
  signedIn: {
    'GET messages': ({ user, query }) => listed(user, query),
    'GET context/:id/messages': ({ user, params, query }) => listed(user, { ...query, id: params.id }),

    'POST message/messageUpdate get-replies': ({ user, fields }) => {
      const message = messageFor(user, fields.msgid);
      return message.replies.map((reply) => replyRecord(reply, message));
    },

    'POST message/messageUpdate get-rel-groups': ({ user, fields }) => {
      const { groupIds } = messageFor(user, fields.tgcontent);
      return data.groups.filter(({ id }) => groupIds.includes(id)).map((group) => sharedGroup(group, true));
    },
  },
};

/** Newest first, also when only newer ones than the last known are asked for. */
function listed(user: Person, query: Query): Message[] {
  const found = searched(inBox(user, query.id), query);
  // Without a usable `last_id` this is NaN or 0. Both are falsy and switch off the filter by
  // position.
  const last = Number(query.last_id);
  const wanted = found.filter(({ id }) => !last || (query.reverse === 'true' ? id > last : id < last));
  const page = pageOf(wanted, query);
  const rows = page.map((message) => messageRecord(message, user));
  // Compared with the end of `found`, the oldest match, not with that of `wanted`. If `found` has
  // the ids 9, 7, 4 and the page ends with 7, the row of 7 is marked, because 4 is still to come.
  if (page.length > 0 && page.at(-1) !== found.at(-1)) {
    rows[rows.length - 1].nextpage = true;
  }
  return rows;
}

/** Those of the box and of all below it, or all that the person may read. */
function inBox(user: Person, id: string | undefined): StoredMessage[] {
  const readable = messagesFor(user);
  if (id === undefined) {
    return readable;
  }
  const boxes = idsFrom(boxFor(user, id));
  return readable.filter(({ boxId }) => boxes.has(boxId));
}

function searched(messages: StoredMessage[], query: Query): StoredMessage[] {
  const words = (query['search-query'] ?? '').toLowerCase();
  // Tested as a substring below, so one text can name both places, as the default does.
  const places = query['search-type'] ?? 'content, person';
  const writer = query['search-by-user-uid'];
  return messages.filter(({ content, authorId }) => {
    const { name, surname, uid } = personWithId(authorId);
    // The search text must occur as a whole in one of these. Name and surname are joined, so that
    // a search for both together matches.
    const texts = [
      places.includes('content') ? content : '',
      places.includes('person') ? `${name} ${surname}` : '',
    ];
    return (!writer || uid === writer) && texts.some((text) => text.toLowerCase().includes(words));
  });
}
