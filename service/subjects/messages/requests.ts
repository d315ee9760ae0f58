import type { Message, SeenByRecord } from '../../../src/contract/messages';
import { kept } from '../../data/kept';
import { pageOf } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { itemsFor } from '../content/items';
import { Person, people, personWithId } from '../people/data';
import { modelAppsFor } from '../training/model-app-requests';
import type { StoredMessage } from './data';
import { mayRead, maySeeReaders, messageFor, messageWith, messagesFor, recipientsOf } from './reading';
import { messageRecord, replyRecord, sharedGroup } from './records';

type Query = SignedInAsk['query'];

/** Reading messages, their replies, and who else has read them. */
export const messageRequests: Requests = {
  signedIn: {
    'GET messages': ({ user, query }) => pageOfMessages(user, query),
    'GET context/:id/messages': ({ user, params, query }) =>
      pageOfMessages(user, { ...query, id: params.id }),

    'GET message/view/:id': ({ user, params }): SeenByRecord => {
      const message = messageFor(user, params.id);
      if (!maySeeReaders(user, message)) {
        refuse(
          "Solo chi ha scritto il messaggio può vedere chi l'ha letto.",
          'Only the author of the message can see who has read it.',
        );
      }
      const viewers = message.seenBy.filter((id) => id !== message.authorId).map(personWithId);
      const users = viewers.map(({ image, name, surname }) => ({ image, name, surname }));
      return { total: users.length, users };
    },

    'GET message/my/pbi-apps': (ask) =>
      ask.query.app_type === 'FORGE-AD' ? modelAppsFor(ask) : { apps: ask.user.reportApps },

    'POST message/messageUpdate get-replies': ({ user, fields }) => {
      const known = messageWith(Number(fields.msgid));
      if (known && !mayRead(user, known) && itemsFor(user, known).length > 0) {
        // Users who can see an attachment of the message, but not the message itself, get no replies.
        return [];
      }
      const message = messageFor(user, fields.msgid);
      return message.replies.map((reply) => replyRecord(reply, message));
    },

    'POST message/messageUpdate get-rel-groups': ({ user, fields }) =>
      recipientsOf(messageFor(user, fields.tgcontent)).map((group) => sharedGroup(group, true)),
  },
};

/** A page of messages, always newest first, even if only messages newer than `last_id` are requested. */
function pageOfMessages(user: Person, query: Query): Message[] {
  const found = searched(messagesFor(user, query.id ? boxFor(user, query.id) : undefined), query);
  const page = pageOf(newerOrOlder(found, Number(query.last_id), query.reverse === 'true'), query);
  const rows = page.map((message) => messageRecord(message, user));
  page.forEach(({ id }) => listed().add(id));
  if (page.length > 0 && page.at(-1) !== found.at(-1)) {
    rows[rows.length - 1].nextpage = true;
  }
  return rows;
}

/** Ids of all messages that were ever listed. The service knows no others as `last_id`. */
const listed = kept(() => new Set<number>());

/** Messages that are newer or older than the last one that the client knows, which may have been deleted since. */
function newerOrOlder(
  found: readonly StoredMessage[],
  last: number,
  newer: boolean,
): readonly StoredMessage[] {
  if (!last) {
    return found;
  }
  if (!listed().has(last)) {
    return [];
  }
  const known = found.findIndex(({ id }) => (newer ? id <= last : id < last));
  const end = known < 0 ? found.length : known;
  return newer ? found.slice(0, end) : found.slice(end);
}

function searched(messages: readonly StoredMessage[], query: Query): readonly StoredMessage[] {
  const words = (query['search-query'] ?? '').toLowerCase();
  const places = query['search-type'] ?? 'content, person';
  const writer = query['search-by-user-uid'];
  if (!words && !writer) {
    return messages;
  }
  const has = (text: string) => text.toLowerCase().includes(words);
  // Compare the names of people only once, since thousands of messages have few authors.
  const isNamed = new Map(
    people.all
      .filter(({ uid }) => !writer || uid === writer)
      .map(({ id, name, surname }) => [id, places.includes('person') && has(`${name} ${surname}`)]),
  );
  return messages.filter(
    ({ content, authorId }) =>
      isNamed.has(authorId) && (isNamed.get(authorId) || (places.includes('content') && has(content))),
  );
}
