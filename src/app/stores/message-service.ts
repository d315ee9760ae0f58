import { Injectable, inject } from '@angular/core';

import type { Message, Reply } from '../../contract/records';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';

/** Messages and their replies. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly httpHandler = inject(HttpHandler);

  /** Newest first: what was written in a box and below it, or, without one, everywhere; before `last_id`, if told. */
  getMessages({
    objid,
    ...query
  }: {
    objid?: number | '';
    per_page: number;
    last_id?: string;
  }): Promise<Message[]> {
    return this.httpHandler.get(objid ? path`context/${objid}/messages` : 'messages', query);
  }

  /** Newest first. */
  getReplies(msgid: string): Promise<Reply[]> {
    return this.httpHandler.post('message/messageUpdate', { action: 'get-replies', msgid });
  }
}
