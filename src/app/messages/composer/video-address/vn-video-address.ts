import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { mdiPlayCircleOutline } from '@mdi/js';
import { debounceTime } from 'rxjs';

import type { VideoAttachment } from '../../../ui/attachments/video-stills';
import { VnVideoPreview } from '../../../ui/attachments/vn-video-preview';
import { VnAddressField } from '../../../ui/forms/vn-address-field';
import type { VideoAddress } from './video-address';

/** Field for the URL of a video, with a preview as readers of the message will see it. */
@Component({
  selector: 'vn-video-address',
  imports: [VnAddressField, VnVideoPreview],
  templateUrl: './vn-video-address.html',
  styleUrl: '../web-link/vn-link.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVideoAddress {
  readonly attachment = input.required<VideoAddress>();

  private readonly shown = computed((): VideoAttachment | undefined => {
    const attachment = this.attachment();
    return attachment.isComplete()
      ? { type: attachment.type, id: 0, link: attachment.address(), res_link: '' }
      : undefined;
  });
  /** Debounced, since every change of the URL requests another preview picture. */
  protected readonly video = toSignal(toObservable(this.shown).pipe(debounceTime(300)));
  protected readonly play = mdiPlayCircleOutline;
}
