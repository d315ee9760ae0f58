/*
 * Holds the values of a note in one signal, which its editor changes through `fields` and
 * `extradata()` turns into the request. The same shape comes back through the constructor when a
 * draft is restored.
 */
import { signal } from '@angular/core';

import { NoteValues, noteValues } from '../../../../contract/notes';
import { applyDefaults } from '../../../session/with-defaults';
import type { Extradata } from '../../../stores/message-service';
import { noteDefaults } from '../../../stores/note-fields';
import { fieldsOf } from '../../../ui/forms/editing';
import { VnNoteFields } from '../../../ui/notes/vn-note-fields';
import type { Attachment } from '../attachment';

/** A formatted text with a title. */
export class Note implements Attachment {
  readonly editor = VnNoteFields;
  readonly extracontent = 'blogging';
  private readonly values = signal(noteDefaults);
  /**
   * Each change is merged into a new object, so editing the title leaves the content as it is.
   */
  readonly fields = fieldsOf(this.values, (changes) =>
    this.values.update((values) => ({ ...values, ...changes })),
  );

  constructor(kept?: Extradata) {
    if (kept) {
      this.values.set(applyDefaults(noteValues(kept as Extradata & NoteValues), noteDefaults));
    }
  }

  isComplete(): boolean {
    const { title, content } = this.values();
    return Boolean(title && content);
  }

  /**
   * One filled value is enough to make the note worth keeping, though sending needs both title and
   * content.
   */
  isEmpty(): boolean {
    return !Object.values(this.values()).some(Boolean);
  }

  extradata(): Extradata {
    return { type: this.extracontent, ...this.values() };
  }
}
