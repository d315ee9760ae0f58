import { Injectable, inject } from '@angular/core';

import type { ContentItem } from '../../contract/attachments';
import type { SingleContent } from '../../contract/messages';
import type { Note } from '../../contract/notes';
import { MessageSyncService } from '../core/message-sync-service';
import { HttpHandler } from '../session/http-handler';

/** Notes, documents and everything else that people share are kept at addresses of their own. */
export type ContentAddress = 'blog/updateBlog' | 'doc/updateDoc' | 'media/update';

export type ItemWords = Pick<ContentItem, 'title' | 'description'>;
export type NoteText = Pick<Note, 'id' | 'title' | 'content'>;

/** What came with messages, item by item. */
@Injectable({ providedIn: 'root' })
export class ContentService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly messageSyncService = inject(MessageSyncService);

  /** With the message that brought it, and with whatever else came along. */
  getSingle(address: ContentAddress, contentId: number | string, objid?: number): Promise<SingleContent> {
    return this.httpHandler.post(address, { action: 'get-single-content', objid, contentId });
  }

  async describe(
    address: ContentAddress,
    { type, id }: ContentItem,
    { title, description }: ItemWords,
  ): Promise<void> {
    const change = { action: 'update', msgid: id, title, text: description };
    await this.httpHandler.postChange(address, change);
    this.messageSyncService.broadcast('itemChanged', { type, id, title, description });
  }

  async rewrite({ id, title, content }: NoteText): Promise<void> {
    const change = { action: 'update', msgid: id, title, content };
    const [stored] = await this.httpHandler.postChange<Note[]>('blog/updateBlog', change);
    this.messageSyncService.broadcast('itemChanged', {
      type: 'blogging',
      id,
      title: stored.title,
      content: stored.content,
    });
  }
}
