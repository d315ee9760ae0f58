import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';

import type { NoteValues } from '../../../contract/notes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { noteDefaults } from '../../stores/note-fields';
import type { Fields } from '../forms/editing';
import { VnControl } from '../forms/vn-control';
import { VnField } from '../forms/vn-field';
import { VnRichEditor } from '../rich-editor/vn-rich-editor';

/** Fields for what people write in a note, be it a new one or an existing one. */
@Component({
  selector: 'vn-note-fields',
  imports: [TranslatePipe, VnControl, VnField, VnRichEditor],
  templateUrl: './vn-note-fields.html',
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 0.75rem;
    }

    /* A dialog with room for more can set a minimum height. */
    vn-rich-editor {
      flex: 1 0 auto;
      min-height: var(--vn-note-height);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNoteFields {
  /** The note. The message composer binds all kinds of attachments by this name. */
  readonly attachment = input.required<{ readonly fields: Fields<NoteValues> }>();
  readonly autofocus = input(false, { transform: booleanAttribute });

  protected readonly names = Object.keys(noteDefaults) as (keyof NoteValues)[];
}
