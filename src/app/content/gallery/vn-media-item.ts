import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { appAddress } from '../../core/app-address';
import { GALLERY, appWith } from '../../core/apps';
import type { MediaRow } from '../../stores/content-lists';
import { VnMediaPicture } from '../../ui/attachments/vn-media-picture';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnItemMenu } from '../items/vn-item-menu';

/** Mostly the picture, or what stands for a film. Below it, whose it is and where it was shared. */
@Component({
  selector: 'vn-media-item',
  imports: [RouterLink, VnAvatar, VnItemMenu, VnMediaPicture],
  templateUrl: './vn-media-item.html',
  styleUrl: './vn-media-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMediaItem {
  readonly item = input.required<MediaRow>();

  protected readonly author = computed(() => `${this.item().author_name} ${this.item().author_surname}`);
  protected readonly place = computed(() => appAddress(this.item().objid, appWith(GALLERY).uri));
}
