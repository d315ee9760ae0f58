/*
 * Derives what a media tile shows from a single `item`: its label, whether it is a film, and where
 * a preview comes from if there is no thumbnail. Everything is computed from that input, so a new
 * item updates all of it together. Clicks are only reported to the parent.
 */
import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { mdiPlay } from '@mdi/js';

import type { MediaItem } from '../../../contract/media';
import { GALLERY, appWith } from '../../core/apps';
import { Translations } from '../../startup/translations';
import { VnIcon } from '../vn-icon';
import { VideoStills } from './video-stills';
import { VnAttachmentPicture } from './vn-attachment-picture';

/** Tile with a picture or the preview of a film. The parent opens the viewer when `opened` fires. */
@Component({
  selector: 'vn-media-picture',
  imports: [AsyncPipe, VnAttachmentPicture, VnIcon],
  templateUrl: './vn-media-picture.html',
  styleUrl: './vn-media-picture.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMediaPicture {
  private readonly translations = inject(Translations);
  private readonly videoStills = inject(VideoStills);

  readonly item = input.required<MediaItem>();
  readonly opened = output();

  protected readonly film = computed(() => ['video-file', 'vimeo', 'youtube'].includes(this.item().type));
  /**
   * An empty title counts as missing, too. For a film, the translated "play video" text and a
   * colon come before the title.
   */
  protected readonly name = computed(() => {
    const title = this.item().title || this.translations.get('MISC.UNTITLED');
    return this.film() ? `${this.translations.get('MISC.PLAY_VIDEO')}: ${title}` : title;
  });
  /** Preview from the site that hosts the film, for films without a thumbnail. */
  protected readonly still = computed(() => {
    // A `video-file` gets no still even without a thumbnail, since only the two hosted types are
    // looked up. The computed value stays the same until the item changes.
    const { thumbnail, type, image: link, image_res: res_link } = this.item();
    return !thumbnail && (type === 'vimeo' || type === 'youtube')
      ? this.videoStills.of({ type, link, res_link })
      : undefined;
  });
  protected readonly icons = { missing: appWith(GALLERY).icon, play: mdiPlay };
}
