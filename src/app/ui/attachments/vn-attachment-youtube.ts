/*
 * Wraps the shared video preview for YouTube, with that host's name and icon. The attachment goes
 * down to the preview and its `opened` event is emitted again for the parent.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { mdiYoutube } from '@mdi/js';

import type { VideoAttachment } from './video-stills';
import { VnVideoPreview } from './vn-video-preview';

@Component({
  selector: 'vn-attachment-youtube',
  imports: [VnVideoPreview],
  template: `
    <vn-video-preview host="YouTube" [video]="attachment()" [mark]="icon" (opened)="opened.emit()" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentYoutube {
  readonly attachment = input.required<VideoAttachment>();
  readonly opened = output();

  protected readonly icon = mdiYoutube;
}
