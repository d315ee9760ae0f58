import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { VideoAttachment, VideoStills } from './video-stills';
import { VnAttachmentPicture } from './vn-attachment-picture';

/** A still with a mark to play the video. Where no still comes, the mark stands on a calm surface. */
@Component({
  selector: 'vn-video-preview',
  imports: [TranslatePipe, VnAttachmentPicture, VnIcon],
  template: `
    <button
      type="button"
      class="vn-plain"
      [attr.aria-label]="('MISC.PLAY_VIDEO' | translate) + ' (' + host() + ')'"
      (click)="opened.emit()"
    >
      <vn-attachment-picture [address]="still()" />
      <vn-icon [path]="mark()" />
    </button>
  `,
  styleUrl: './vn-video-preview.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVideoPreview {
  private readonly videoStills = inject(VideoStills);

  readonly video = input.required<VideoAttachment>();
  /** Where the video lies. */
  readonly host = input.required<string>();
  readonly mark = input.required<string>();
  readonly opened = output();

  protected readonly still = toSignal(
    toObservable(this.video).pipe(switchMap((video) => this.videoStills.of(video))),
    { initialValue: '' },
  );
}
