import { Injectable, inject } from '@angular/core';

import type { Attachment, ContentItem } from '../../contract/attachments';
import type { DocItem } from '../../contract/files';
import type { MediaItem } from '../../contract/media';
import type { Note } from '../../contract/notes';
import type { PlannerEvent } from '../../contract/planner';
import { ListQuery, ListReply, listFields, rowsWithDefaults, withRows } from '../core/paged-list';
import { HttpHandler } from '../session/http-handler';
import type { UsualForm } from '../session/usual-form';
import { withDefaults } from '../session/with-defaults';
import { withType } from './item-type';
import { noteDefaults } from './note-fields';

/** The description of an item is called `descr` or `text` in lists, but `description` in a `ContentItem`. */
type Described = Pick<ContentItem, 'description'>;
export type MediaRow = MediaItem & Described;
export type DocRow = DocItem & Described;
/** A note with the type that distinguishes it from other items. */
export type NoteRow = Note & Pick<Attachment, 'type'>;

/** Default values for fields that the service may leave out. */
const itemDefaults = { objname: '', title: '', author: '' };
const fileDefaults = { ...itemDefaults, text: '', content: '', filename: '', extension: '', date: '' };
const eventDefaults = { ...itemDefaults, descr: '', start: '', end: '' };

/**
 * Requests for lists of the content that was sent to a box with messages. With `subLevels`, the contexts below the box
 * are included.
 */
@Injectable({ providedIn: 'root' })
export class ContentLists {
  private readonly httpHandler = inject(HttpHandler);

  async getMedia(objid: number, query: ListQuery): Promise<ListReply<MediaRow>> {
    const reply = rowsWithDefaults(this.get<ListReply<MediaItem>>('media/update', objid, listFields(query)), {
      ...itemDefaults,
      descr: '',
    });
    return withRows(await reply, (item) => ({ ...withType('media', item), description: item.descr }));
  }

  /** Returns the notes of a box. The contexts below it are always included. */
  async getPosticks(objid: number, query: ListQuery): Promise<ListReply<NoteRow>> {
    const fields = { ...listFields(query), in_all_child: undefined };
    const reply = rowsWithDefaults(this.get<ListReply<Note>>('blog/updateBlog', objid, fields), {
      ...itemDefaults,
      ...noteDefaults,
    });
    return withRows(await reply, (note) => withType('blogging', note));
  }

  async listFiles(objid: number, query: ListQuery): Promise<ListReply<DocRow>> {
    const reply = rowsWithDefaults(
      this.get<ListReply<DocItem>>('doc/updateDoc', objid, listFields(query)),
      fileDefaults,
    );
    return withRows(await reply, (item) => ({ ...withType('files', item), description: item.text }));
  }

  /** Returns all files of a box, without those of the contexts below it. */
  async getFiles(objid: number): Promise<DocItem[]> {
    const files = await withDefaults(this.get<DocItem[]>('doc/updateDoc', objid), [fileDefaults]);
    return files.map((file) => withType('files', file));
  }

  /** Returns all events of a box and the contexts below it. */
  getCalendarEvents(objid: number): Promise<PlannerEvent[]> {
    return withDefaults(this.get('planner/planUpdate', objid), [eventDefaults]);
  }

  /** Returns a page of the events of a box and the contexts below it, upcoming events first. */
  getNextEvents(objid: number, { page, perPage }: ListQuery): Promise<PlannerEvent[]> {
    const fields = { from_summary: 'yes', page_number: page, per_page: perPage };
    return withDefaults(this.get('planner/planUpdate', objid, fields), [eventDefaults]);
  }

  private get<Reply extends UsualForm<Reply>>(
    address: string,
    objid: number,
    fields: object = {},
  ): Promise<Reply> {
    return this.httpHandler.post(address, { action: 'get', objid, ...fields });
  }
}
