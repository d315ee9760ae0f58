import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { Note } from '../../contract/notes';
import { TranslatePipe } from '../startup/translate-pipe';
import { VnDialog } from '../ui/dialogs/vn-dialog';
import { VnRichText } from '../ui/text/vn-rich-text';

/** Dialog for reading a note. It does not show the message with which the note was sent. */
@Component({
  selector: 'vn-blog-dialog',
  imports: [TranslatePipe, VnDialog, VnRichText],
  template: `
    <vn-dialog
      closable
      large
      [heading]="attachment().title || ('MISC.UNTITLED' | translate)"
      (closed)="closed.emit($event)"
    >
      <vn-rich-text [markup]="attachment().content" />
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBlogDialog {
  readonly attachment = input.required<Pick<Note, 'title' | 'content'>>();
  readonly closed = output<unknown>();
}
