import { Injectable, inject } from '@angular/core';

import type { Group, SharedGroup } from '../../contract/groups';
import type { Message, Reply, SeenByRecord } from '../../contract/messages';
import { deleteOnce } from '../core/once';
import { filled } from '../session/filled';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';

export const MESSAGES_PER_PAGE = 15;

/** What is looked for in messages: in their words, in the names of their authors. Neither is chosen: in both. */
export interface MessageSearchSelection {
  readonly search: string;
  readonly content: boolean;
  readonly person: boolean;
}

/** Which messages a list wants. */
export interface MessageListQuery {
  /** Those of this box and of all below it. Without one, of every box. */
  id?: number | '';
  /** Absent: all. */
  per_page?: number;
  /** Only older ones than this; with `reverse` only newer ones. */
  last_id?: string;
  reverse?: true;
  /** Only what this person wrote, told by the uid. */
  author?: string;
  /** Only what this finds. */
  selection?: MessageSearchSelection;
}

/** What comes with a message, as the service wants to be told of it. */
export interface Extradata {
  /** Of which kind it is; '' when nothing comes along. */
  readonly type: string;
  readonly [detail: string]: unknown;
}

export interface NewMessage {
  /** The context that it is written in. */
  objid: number;
  /** As its groups were listed, each marked as chosen. */
  to: readonly (Group & { selected: true })[];
  content: string;
  /** The family of what comes with it. */
  extracontent: Message['extratype'];
  extradata: Extradata;
}

/** What the service answers to a new message. */
export interface SentMessageReply {
  sent: Partial<Message>;
  /** What its writer has to know, though it was sent. */
  remark?: { notification?: string; error_code?: number };
}

/** Of a message, a note, a date. */
export type GroupsAction =
  'get-rel-groups' | 'get-rel-groups-blog' | 'get-rel-groups-event' | 'get-rel-groups-task';

/** Defaults for fields of a message that the service may leave out. */
export const blankMessage = {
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

/** Messages and their replies, which the service tells apart by their ids alone. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly httpHandler = inject(HttpHandler);

  /** Newest first. */
  get({ id, author, selection, ...rest }: MessageListQuery): Promise<Message[]> {
    const query = {
      ...rest,
      ...(author && { 'search-type': 'person', 'search-by-user-uid': author }),
      ...(selection && { 'search-query': selection.search, 'search-type': searchType(selection) }),
    };
    const messages = id
      ? this.httpHandler.get<Message[]>(path`context/${id}/messages`, { id, ...query })
      : this.httpHandler.get<Message[]>('messages', query);
    return filled(messages, [blankMessage]);
  }

  /** Hands back the new message. Whatever comes but a refusal means that it was sent. */
  async sendStreamMsg(message: NewMessage): Promise<SentMessageReply> {
    const body = { action: 'insert-msg', ...message };
    const [sent, , remark] = await this.httpHandler.post<
      [Partial<Message>?, unknown?, SentMessageReply['remark']?]
    >('message/messageUpdate', body);
    return { sent: sent ?? {}, remark };
  }

  /** Newest first. */
  getReplies(msgid: string): Promise<Reply[]> {
    return filled(this.httpHandler.post('message/messageUpdate', { action: 'get-replies', msgid }), [
      { id: '', replyto: '', content: '', date: '', author: '', authorimage: '' },
    ]);
  }

  async reply(msgid: string, content: string): Promise<void> {
    await this.httpHandler.post('message/messageUpdate', { action: 'reply-msg', msgid, content });
  }

  /** A message or a reply. */
  async update(id: string, content: string): Promise<void> {
    await this.httpHandler.put(path`message/${id}`, { content });
  }

  delete({ id, objid }: Message): Promise<void> {
    return deleteOnce(
      () => this.requestDelete(id),
      async () => {
        // The newest of those that are not newer than this one.
        const [row] = await this.get({ id: objid, last_id: String(Number(id) + 1), per_page: 1 });
        return row?.id !== id;
      },
    );
  }

  deleteReply({ id, replyto }: Reply): Promise<void> {
    return deleteOnce(
      () => this.requestDelete(id),
      async () => !(await this.getReplies(replyto)).some((reply) => reply.id === id),
    );
  }

  /** The groups that can see a message, or a thing that came with one. */
  getContentSharedWithGroups(tgcontent: string | number, action: GroupsAction): Promise<SharedGroup[]> {
    return filled(this.httpHandler.post('message/messageUpdate', { action, tgcontent }), [{ name: '' }]);
  }

  getWhoViewedMyMessage(id: string): Promise<SeenByRecord> {
    return filled(this.httpHandler.get(path`message/view/${id}`), {
      total: 0,
      users: [{ name: '', surname: '', image: '' }],
    });
  }

  /** Hands back those that are marked as seen now. */
  async markAsSeenArray(msg_ids: readonly string[]): Promise<string[]> {
    const { success = [] } = await this.httpHandler.put<{ success?: string[] }>('message/view/ids', {
      msg_ids,
    });
    return success;
  }

  private requestDelete(msgid: string): Promise<unknown> {
    return this.httpHandler.post('message/messageUpdate', { action: 'delete-msg', msgid });
  }
}
