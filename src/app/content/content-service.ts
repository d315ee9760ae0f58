import { Injectable, inject } from '@angular/core';

import type { ContentItem } from '../../contract/attachments';
import type { SingleContent } from '../../contract/messages';
import type { Note } from '../../contract/notes';
import { ContentSynchronizer } from '../core/content-synchronizer';
import { sameId } from '../core/ids';
import { HttpHandler } from '../session/http-handler';

/** Notes, documents and everything else that people share are kept at addresses of their own. */
export type ContentAddress = 'blog/updateBlog' | 'doc/updateDoc' | 'media/update';

export type ItemWords = Pick<ContentItem, 'title' | 'description'>;
export type NoteWords = Pick<Note, 'title' | 'content'>;

/** `objid` is the box that it was shared in. */
type Known = Pick<ContentItem, 'id'> & { objid?: number };
export type KnownItem = Known & Pick<ContentItem, 'type'> & ItemWords;
export type KnownNote = Known & NoteWords;

/** What came with messages, item by item. */
@Injectable({ providedIn: 'root' })
export class ContentService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly contentSynchronizer = inject(ContentSynchronizer);

  /** With the message that brought it, and with whatever else came along. */
  getSingle(address: ContentAddress, contentId: number | string, objid?: number): Promise<SingleContent> {
    return this.httpHandler.post(address, { action: 'get-single-content', objid, contentId });
  }

  async describe(address: ContentAddress, before: KnownItem, after: ItemWords): Promise<void> {
    const { type, id } = before;
    const { title, description } = await this.besideOthers(address, before, after);
    const body = { action: 'update', msgid: id, title, text: description };
    await this.httpHandler.postChange(address, body);
    this.contentSynchronizer.broadcast('itemChanged', { type, id, title, description });
  }

  async rewrite(before: KnownNote, after: NoteWords): Promise<void> {
    const { id } = before;
    const address = 'blog/updateBlog';
    const body = { action: 'update', msgid: id, ...(await this.besideOthers(address, before, after)) };
    const [{ title, content }] = await this.httpHandler.postChange<Note[]>(address, body);
    this.contentSynchronizer.broadcast('itemChanged', { type: 'blogging', id, title, content });
  }

  /** Whoever corrects a title must not bring back the text that somebody else has rewritten meanwhile. */
  private async besideOthers<Words extends Partial<ContentItem>>(
    address: ContentAddress,
    before: Known & Words,
    after: Words,
  ): Promise<Words> {
    const { attachments } = await this.getSingle(address, before.id, before.objid);
    const now = attachments.find(({ id }) => sameId(id, before.id)) ?? before;
    const names = Object.keys(after) as (keyof Words & keyof typeof now)[];
    const untouched = names.filter((name) => after[name] === before[name]);
    return { ...after, ...Object.fromEntries(untouched.map((name) => [name, now[name]])) };
  }
}
