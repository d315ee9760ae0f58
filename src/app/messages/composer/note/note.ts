import { signal } from '@angular/core';

import type { Extradata } from '../../../stores/message-service';
import type { Attachment } from '../attachment';
import { VnNotes } from './vn-notes';

/** A formatted text with a title. */
export class Note implements Attachment {
  readonly editor = VnNotes;
  readonly extracontent = 'blogging';
  readonly title = signal('');
  readonly content = signal('');

  constructor(kept?: Extradata) {
    this.title.set(String(kept?.['title'] ?? ''));
    this.content.set(String(kept?.['content'] ?? ''));
  }

  isComplete(): boolean {
    return !!this.title() && !!this.content();
  }

  isEmpty(): boolean {
    return !this.title() && !this.content();
  }

  extradata(): Extradata {
    return { type: this.extracontent, title: this.title(), content: this.content() };
  }
}
