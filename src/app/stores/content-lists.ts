import { Injectable, inject } from '@angular/core';

import type { ContentItem } from '../../contract/attachments';
import type { DocItem } from '../../contract/files';
import type { MediaItem } from '../../contract/media';
import type { Note } from '../../contract/notes';
import type { PlannerEvent } from '../../contract/planner';
import { ListQuery, ListReply, filledRows, listFields, withRows } from '../core/paged-list';
import { filled } from '../session/filled';
import { HttpHandler } from '../session/http-handler';

/** The service calls it `descr` or `text` in lists, and `description` wherever a thing is shown by itself. */
type Described = Pick<ContentItem, 'description'>;
export type MediaRow = MediaItem & Described;
export type DocRow = DocItem & Described;

/** Defaults for fields that the service may leave out. */
const blankItem = { objname: '', title: '', author: '' };
const blankFile = { ...blankItem, text: '', content: '', filename: '', extension: '', date: '' };
const blankEvent = { ...blankItem, descr: '', start: '', end: '' };

/** What messages have brought to a box, and to all that lies below it unless told otherwise. */
@Injectable({ providedIn: 'root' })
export class ContentLists {
  private readonly httpHandler = inject(HttpHandler);

  async getMedia(objid: number, query: ListQuery): Promise<ListReply<MediaRow>> {
    const reply = filledRows(this.get<ListReply<MediaItem>>('media/update', objid, listFields(query)), {
      ...blankItem,
      descr: '',
    });
    return withRows(await reply, (item) => ({ ...item, description: item.descr }));
  }

  /** They come from all levels, always. */
  getPosticks(objid: number, query: ListQuery): Promise<ListReply<Note>> {
    const fields = { ...listFields(query), in_all_child: undefined };
    return filledRows(this.get('blog/updateBlog', objid, fields), { ...blankItem, content: '' });
  }

  async listFiles(objid: number, query: ListQuery): Promise<ListReply<DocRow>> {
    const reply = filledRows(
      this.get<ListReply<DocItem>>('doc/updateDoc', objid, listFields(query)),
      blankFile,
    );
    return withRows(await reply, (item) => ({ ...item, description: item.text }));
  }

  /** All of a box alone. */
  getFiles(objid: number): Promise<DocItem[]> {
    return filled(this.get('doc/updateDoc', objid), [blankFile]);
  }

  /** All of them. */
  getCalendarEvents(objid: number): Promise<PlannerEvent[]> {
    return filled(this.get('planner/planUpdate', objid), [blankEvent]);
  }

  /** The next few. */
  getNextEvents(objid: number, { page, perPage }: ListQuery): Promise<PlannerEvent[]> {
    const fields = { from_summary: 'yes', page_number: page, per_page: perPage };
    return filled(this.get('planner/planUpdate', objid, fields), [blankEvent]);
  }

  private get<Reply>(address: string, objid: number, fields: object = {}): Promise<Reply> {
    return this.httpHandler.post(address, { action: 'get', objid, ...fields });
  }
}
