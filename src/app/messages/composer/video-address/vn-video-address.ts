import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { mdiPlayCircleOutline } from '@mdi/js';
import { debounceTime } from 'rxjs';

import type { VideoAttachment } from '../../../ui/attachments/video-stills';
import { VnVideoPreview } from '../../../ui/attachments/vn-video-preview';
import { VnAddressField } from '../../../ui/forms/vn-address-field';
import type { VideoAddress } from './video-address';

/** Takes the address of a video, and shows it as its readers will see it. */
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
  /** Not while it is being typed: a picture would be asked for with each letter. */
  protected readonly video = toSignal(toObservable(this.shown).pipe(debounceTime(300)));
  protected readonly play = mdiPlayCircleOutline;
}
