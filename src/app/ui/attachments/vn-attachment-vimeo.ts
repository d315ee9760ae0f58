/*
 * Wraps the shared video preview for Vimeo by giving it the host name and a play icon. The
 * attachment is passed down and `opened` is passed up, both unchanged.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { mdiPlayCircleOutline } from '@mdi/js';

import type { VideoAttachment } from './video-stills';
import { VnVideoPreview } from './vn-video-preview';

@Component({
  selector: 'vn-attachment-vimeo',
  imports: [VnVideoPreview],
  template: `
    <vn-video-preview host="Vimeo" [video]="attachment()" [mark]="icon" (opened)="opened.emit()" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentVimeo {
  readonly attachment = input.required<VideoAttachment>();
  readonly opened = output();

  protected readonly icon = mdiPlayCircleOutline;
}
