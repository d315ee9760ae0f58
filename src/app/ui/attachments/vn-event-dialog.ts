/*
 * Wraps the details of one calendar event in a closable dialog. `VnMessageAttachment.showEvent`
 * imports it on demand and passes the attachment. A missing or empty title gives way to the
 * translated "Untitled" as the heading, and `closed` passes on what `vn-dialog` emits.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { Attachment } from '../../../contract/attachments';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../dialogs/vn-dialog';
import { VnEventDetails } from './vn-event-details';

/** Details of a calendar event that is attached to a message. */
@Component({
  selector: 'vn-event-dialog',
  imports: [TranslatePipe, VnDialog, VnEventDetails],
  template: `
    <vn-dialog
      closable
      [heading]="attachment().title || ('MISC.UNTITLED' | translate)"
      (closed)="closed.emit($event)"
    >
      <vn-event-details [event]="attachment()" />
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEventDialog {
  readonly attachment = input.required<Extract<Attachment, { type: 'planner' }>>();
  readonly closed = output<unknown>();
}
