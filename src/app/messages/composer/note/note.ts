import { signal } from '@angular/core';

import { NoteWords, noteWords } from '../../../../contract/notes';
import { fill } from '../../../session/filled';
import type { Extradata } from '../../../stores/message-service';
import { blankNote } from '../../../stores/note-fields';
import { fieldsOf } from '../../../ui/forms/editing';
import { VnNoteWords } from '../../../ui/notes/vn-note-words';
import type { Attachment } from '../attachment';

/** A formatted text with a title. */
export class Note implements Attachment {
  readonly editor = VnNoteWords;
  readonly extracontent = 'blogging';
  private readonly words = signal(blankNote);
  readonly fields = fieldsOf(this.words, (changes) =>
    this.words.update((words) => ({ ...words, ...changes })),
  );

  constructor(kept?: Extradata) {
    if (kept) {
      this.words.set(fill(noteWords(kept as Extradata & NoteWords), blankNote));
    }
  }

  isComplete(): boolean {
    return Object.values(this.words()).every(Boolean);
  }

  isEmpty(): boolean {
    return !Object.values(this.words()).some(Boolean);
  }

  extradata(): Extradata {
    return { type: this.extracontent, ...this.words() };
  }
}
