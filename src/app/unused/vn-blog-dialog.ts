/*
 * Shows the title and rich text of a note in a large dialog. Both are computed from the
 * `attachment` input, so they follow when it changes. When the inner dialog closes, its value is
 * passed on through `closed`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { NoteValues } from '../../contract/notes';
import { Translations } from '../startup/translations';
import type { NoteView } from '../stores/note-fields';
import { VnDialog } from '../ui/dialogs/vn-dialog';
import { VnRichText } from '../ui/text/vn-rich-text';

/** Dialog for reading a note. It does not show the message with which the note was sent. */
@Component({
  selector: 'vn-blog-dialog',
  imports: [VnDialog, VnRichText],
  template: `
    <vn-dialog closable large [heading]="title()" (closed)="closed.emit($event)">
      <vn-rich-text [markup]="content()" />
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBlogDialog implements NoteView {
  private readonly translations = inject(Translations);

  readonly attachment = input.required<NoteValues>();
  readonly closed = output<unknown>();

  /**
   * `||` also replaces an empty title, which `??` would let through and so leave the heading
   * blank.
   */
  readonly title = computed(() => this.attachment().title || this.translations.get('MISC.UNTITLED'));
  readonly content = computed(() => this.attachment().content);
}
