/*
 * Shows a video as one button with a preview picture and an icon on top. The parent supplies the
 * video, the host's name for the accessible label and the icon, and decides what happens when
 * `opened` fires. The picture's address is looked up through `VideoStills` whenever `video`
 * changes.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { VideoAttachment, VideoStills } from './video-stills';
import { VnAttachmentPicture } from './vn-attachment-picture';

/** Preview picture of a video with a play icon. Without a picture, the icon has a plain background. */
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
  /** Name of the site that hosts the video. */
  readonly host = input.required<string>();
  readonly mark = input.required<string>();
  readonly opened = output();

  /**
   * `toObservable` reads the required input in an effect, after it has been set. If the video
   * changes during a lookup, `switchMap` drops the old one, so a late result can't replace the new
   * picture.
   */
  protected readonly still = toSignal(
    toObservable(this.video).pipe(switchMap((video) => this.videoStills.of(video))),
    { initialValue: '' },
  );
}
