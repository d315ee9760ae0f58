import { Injectable, inject } from '@angular/core';

import type { ContentItem } from '../../contract/attachments';
import type { DocItem } from '../../contract/files';
import type { MediaItem } from '../../contract/media';
import type { Note } from '../../contract/notes';
import type { PlannerEvent } from '../../contract/planner';
import { ListQuery, ListReply, listFields } from '../core/paged-list';
import { HttpHandler } from '../session/http-handler';

/** The service calls it `descr` or `text` in lists, and `description` wherever a thing is shown by itself. */
type Described = Pick<ContentItem, 'description'>;
export type MediaRow = MediaItem & Described;
export type DocRow = DocItem & Described;

/** What messages have brought to a box, and to all that lies below it unless told otherwise. */
@Injectable({ providedIn: 'root' })
export class ContentLists {
  private readonly httpHandler = inject(HttpHandler);

  async getMedia(objid: number, query: ListQuery): Promise<ListReply<MediaRow>> {
    const reply: ListReply<MediaItem> = await this.get('media/update', objid, listFields(query));
    return withRows(reply, (item) => ({ ...item, description: item.descr }));
  }

  /** They come from all levels, always. */
  getPosticks(objid: number, query: ListQuery): Promise<ListReply<Note>> {
    return this.get('blog/updateBlog', objid, { ...listFields(query), in_all_child: undefined });
  }

  async listFiles(objid: number, query: ListQuery): Promise<ListReply<DocRow>> {
    const reply: ListReply<DocItem> = await this.get('doc/updateDoc', objid, listFields(query));
    return withRows(reply, (item) => ({ ...item, description: item.text }));
  }

  /** All of a box alone. */
  getFiles(objid: number): Promise<DocItem[]> {
    return this.get('doc/updateDoc', objid);
  }

  /** All of them. */
  getCalendarEvents(objid: number): Promise<PlannerEvent[]> {
    return this.get('planner/planUpdate', objid);
  }

  /** The next few. */
  getNextEvents(objid: number, { page, perPage }: ListQuery): Promise<PlannerEvent[]> {
    const fields = { from_summary: 'yes', page_number: page, per_page: perPage };
    return this.get('planner/planUpdate', objid, fields);
  }

  private get<Reply>(address: string, objid: number, fields: object = {}): Promise<Reply> {
    return this.httpHandler.post(address, { action: 'get', objid, ...fields });
  }
}

function withRows<Item, Row>(reply: ListReply<Item>, toRow: (item: Item) => Row): ListReply<Row> {
  return 'data' in reply ? { ...reply, data: reply.data.map(toRow) } : reply.map(toRow);
}
