/*
 * Shows the title of an uploaded video, or a translated placeholder if the title is empty, next to
 * a play icon. The template works out the title once and uses it for both the text and the button
 * label.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { mdiPlayCircleOutline } from '@mdi/js';

import type { Attachment } from '../../../contract/attachments';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { VnAttachmentTitle } from './vn-attachment-title';

/** Card of an uploaded video. */
@Component({
  selector: 'vn-attachment-video',
  imports: [TranslatePipe, VnAttachmentTitle, VnIcon],
  template: `
    @let title = attachment().title || ('MISC.UNTITLED' | translate);
    <button type="button" class="vn-plain opener" [attr.aria-label]="title" (click)="opened.emit()">
      <vn-attachment-title [text]="title" />
    </button>
    <vn-icon [path]="icon" />
  `,
  styleUrls: ['./attachment.scss', './vn-attachment-file.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentVideo {
  readonly attachment = input.required<Extract<Attachment, { type: 'video-file' }>>();
  /**
   * Emitted by the button around the title; the icon has no click handler of its own.
   */
  readonly opened = output();

  protected readonly icon = mdiPlayCircleOutline;
}
