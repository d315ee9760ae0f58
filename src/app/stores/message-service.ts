import { Injectable, inject } from '@angular/core';

import type { Group, GroupName } from '../../contract/groups';
import type { Message, Reply, SeenByRecord } from '../../contract/messages';
import { CheckedItem, StaleCheck } from '../core/stale-check';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';
import { applyDefaults, withDefaults } from '../session/with-defaults';

export const MESSAGES_PER_PAGE = 15;
/** A single message can only be found in the list of its box. Very old ones aren't worth reading all of it. */
const MOST_SEARCHED_PAGES = 10;

/**
 * A search in the texts of messages (`content`), in the names of their authors (`person`), or in both if neither or
 * both are set.
 */
export interface MessageSearchSelection {
  readonly search: string;
  readonly content: boolean;
  readonly person: boolean;
}

export interface MessageListQuery {
  /**
   * Id of a box, to get its messages and those of all contexts below it. If missing, messages of all boxes are
   * returned.
   */
  id?: number | '';
  /** If missing, all messages are returned. */
  per_page?: number;
  /** Returns only messages older than this id or, with `reverse`, only newer ones. */
  last_id?: string;
  reverse?: true;
  /** Returns only messages of the user with this `uid`. */
  author?: string;
  /** Returns only messages that match this search. */
  selection?: MessageSearchSelection;
}

/** Attachments of a new message, in the format that the service expects. */
export interface Extradata {
  /** Type of the attachments, such as "weblink". Empty if there are none. */
  readonly type: string;
  readonly [detail: string]: unknown;
}

export interface NewMessage {
  /** Id of the context that the message is written in. */
  objid: number;
  /** Recipients: the group records as the service returned them, marked as selected. */
  to: readonly (Group & { selected: true })[];
  content: string;
  /** Group of types that the attachments belong to, such as "media" for images and videos. Empty if there are none. */
  extracontent: Message['extratype'];
  extradata: Extradata;
}

export interface SentMessageReply {
  sent: Partial<Message>;
  /** A notice for the author about a message that was sent, such as a reached quota. */
  remark?: { notification?: string; error_code?: number };
}

/** Value of `action` in the request for the groups that a message, a note, an event or a task is shared with. */
export type GroupsAction =
  'get-rel-groups' | 'get-rel-groups-blog' | 'get-rel-groups-event' | 'get-rel-groups-task';

/** Default values for fields of a message that the service may leave out. */
export const messageDefaults = {
  id: '',
  content: '',
  date: '',
  author: '',
  authorimage: '',
  objname: '',
  contexticon: '',
  placename: '',
  placeicon: '',
  message_seen: 0,
  extratype: '',
  attachments: [],
} satisfies Partial<Message>;

function searchType({ content, person }: MessageSearchSelection): string {
  if (content === person) {
    return 'content, person';
  }
  return content ? 'content' : 'person';
}

/** Requests for messages and replies. Ids are unique across both, so that `update` accepts either. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly staleCheck = inject(StaleCheck);
  /** For each listed message, the id of the next newer one in its list. `find` starts there. */
  private readonly newer = new Map<string, string>();

  /** Returns the newest message first. */
  async get({ id, author, selection, ...rest }: MessageListQuery): Promise<Message[]> {
    const query = {
      ...rest,
      ...(author && { 'search-type': 'person', 'search-by-user-uid': author }),
      ...(selection && { 'search-query': selection.search, 'search-type': searchType(selection) }),
    };
    const messages = id
      ? this.httpHandler.get<Message[]>(path`context/${id}/messages`, { id, ...query })
      : this.httpHandler.get<Message[]>('messages', query);
    const rows = await withDefaults(messages, [messageDefaults]);
    let newer = rest.reverse ? undefined : rest.last_id;
    for (const row of rows) {
      if (newer) {
        this.newer.set(row.id, newer);
      }
      newer = row.id;
    }
    return rows;
  }

  /** Sends a message. If the response lacks the new message, `sent` is empty, but the message was sent nevertheless. */
  async sendStreamMsg(message: NewMessage): Promise<SentMessageReply> {
    const body = { action: 'insert-msg', ...message };
    const [sent, , remark] = await this.httpHandler.post<
      [Partial<Message>?, unknown?, SentMessageReply['remark']?]
    >('message/messageUpdate', body);
    return { sent: applyDefaults(sent ?? {}, { id: String }), remark };
  }

  /** Returns all replies, in the order in which the service shows them. */
  getReplies(msgid: string): Promise<Reply[]> {
    return withDefaults(this.httpHandler.post('message/messageUpdate', { action: 'get-replies', msgid }), [
      { id: '', replyto: '', content: '', date: '', author: '', authorimage: '' },
    ]);
  }

  async reply(msgid: string, content: string): Promise<void> {
    await this.httpHandler.post('message/messageUpdate', { action: 'reply-msg', msgid, content });
  }

  /** Changes the text of a message or a reply. */
  async update(id: string, content: string): Promise<void> {
    await this.httpHandler.put(path`message/${id}`, { content });
  }

  /**
   * Loads the latest version of a message, or `undefined` if it was deleted. Returns the message as it is if the service
   * doesn't tell.
   */
  async find(message: Message): Promise<Message | undefined> {
    let last_id = this.newer.get(message.id);
    for (let page = 0; page < MOST_SEARCHED_PAGES; page++) {
      const rows = await this.get({ id: message.objid, per_page: 50, ...(last_id && { last_id }) });
      const found = rows.find(({ id }) => id === message.id);
      const oldest = rows.at(-1);
      if (!oldest && last_id && page === 0) {
        // Nothing is older than the next newer message, or the service doesn't know that one. Read from the top.
        last_id = undefined;
        continue;
      }
      if (found || !oldest) {
        // A missing message may be the only one of the box, but a service that sends no rows may also just refuse to.
        return found ?? message;
      }
      if (!oldest.nextpage || Number(oldest.id) < Number(message.id)) {
        return undefined;
      }
      last_id = oldest.id;
    }
    return message;
  }

  async findReply({ id, replyto }: Reply): Promise<Reply | undefined> {
    return (await this.getReplies(replyto)).find((reply) => reply.id === id);
  }

  /**
   * `show` gets the latest version if the text was changed since the user saw it. Nothing is deleted then. `drop` removes
   * the message from the page.
   */
  delete(message: Message, show: (latest: Message) => unknown, drop: () => unknown): Promise<void> {
    return this.deleteChecked({ item: message, find: () => this.find(message), show }, drop);
  }

  deleteReply(reply: Reply, show: (latest: Reply) => unknown, drop: () => unknown): Promise<void> {
    return this.deleteChecked({ item: reply, find: () => this.findReply(reply), show }, drop);
  }

  /** Returns the names of the groups that a message or one of its attachments is shared with. */
  async getContentSharedWithGroups(tgcontent: string | number, action: GroupsAction): Promise<string[]> {
    const groups = this.httpHandler.post<GroupName[]>('message/messageUpdate', { action, tgcontent });
    return (await withDefaults(groups, [{ name: String, groupname: String }])).map(
      ({ name, groupname }) => name || groupname || '',
    );
  }

  getWhoViewedMyMessage(id: string): Promise<SeenByRecord> {
    return withDefaults(this.httpHandler.get(path`message/view/${id}`), {
      total: 0,
      users: [{ name: '', surname: '', image: '' }],
    });
  }

  /** Marks messages as seen, and returns the ids of those that are now marked. */
  async markAsSeenArray(msg_ids: readonly string[]): Promise<string[]> {
    const reply = this.httpHandler.put<{ success: string[] }>('message/view/ids', { msg_ids });
    return (await withDefaults(reply, { success: [''] })).success;
  }

  private deleteChecked<Item extends Message | Reply>(
    checked: Pick<CheckedItem<Item, object>, 'item' | 'find' | 'show'>,
    drop: () => unknown,
  ): Promise<void> {
    const values = ({ content }: Item) => ({ content });
    const msgid = checked.item.id;
    const remove = () => this.httpHandler.post('message/messageUpdate', { action: 'delete-msg', msgid });
    return this.staleCheck.delete(
      { ...checked, values, labels: { content: 'MISC.MESSAGE' } },
      { remove, drop },
    );
  }
}
