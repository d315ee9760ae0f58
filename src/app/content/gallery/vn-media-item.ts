/*
 * Presents one media row as a card, combining the picture, its origin and the menu for the item.
 * The row comes in as an input, and the author's name is derived from it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { GALLERY, appWith } from '../../core/apps';
import { fullName } from '../../core/full-name';
import type { MediaRow } from '../../stores/content-lists';
import { InFull } from '../../ui/attachments/in-full';
import { VnMediaPicture } from '../../ui/attachments/vn-media-picture';
import { VnOrigin } from '../../ui/vn-origin';
import { VnItemMenu } from '../items/vn-item-menu';

/** Card of a picture or video, with its author and the box that it was shared in. */
@Component({
  selector: 'vn-media-item',
  imports: [VnItemMenu, VnMediaPicture, VnOrigin],
  templateUrl: './vn-media-item.html',
  styleUrl: './vn-media-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMediaItem {
  protected readonly inFull = inject(InFull);

  readonly item = input.required<MediaRow>();

  /**
   * The row holds the author in two flat fields, which are renamed here to the shape that
   * `fullName` takes.
   */
  protected readonly author = computed(() =>
    fullName({ name: this.item().author_name, surname: this.item().author_surname }),
  );
  protected readonly app = appWith(GALLERY);
}
