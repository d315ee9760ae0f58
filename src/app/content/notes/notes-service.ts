import { Injectable, inject } from '@angular/core';

import type { Note } from '../../../contract/notes';
import { HttpHandler } from '../../session/http-handler';

/** What a note is made of, wherever it comes from. */
export type NoteText = Pick<Note, 'id' | 'title' | 'content'>;

@Injectable({ providedIn: 'root' })
export class NotesService {
  private readonly httpHandler = inject(HttpHandler);

  /** Hands back what is stored now. */
  async update({ id, title, content }: NoteText): Promise<Note> {
    const body = { msgid: id, title, content, action: 'update' };
    const [note] = await this.httpHandler.postChange<Note[]>('blog/updateBlog', body);
    return note;
  }
}
