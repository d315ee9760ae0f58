import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiPlay } from '@mdi/js';

import { appAddress } from '../../core/app-address';
import { GALLERY, apps } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import { Translations } from '../../startup/translations';
import type { MediaRow } from '../../stores/content-lists';
import { VideoStills } from '../../ui/attachments/video-stills';
import { VnAttachmentPicture } from '../../ui/attachments/vn-attachment-picture';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnItemMenu } from '../items/vn-item-menu';

/** Mostly the picture, or what stands for a film. Below it, whose it is and where it was shared. */
@Component({
  selector: 'vn-media-item',
  imports: [AsyncPipe, RouterLink, VnAttachmentPicture, VnAvatar, VnIcon, VnItemMenu],
  templateUrl: './vn-media-item.html',
  styleUrl: './vn-media-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMediaItem {
  private readonly box = inject(BoxSyncService).value;
  private readonly broadcaster = inject(Broadcaster);
  private readonly translations = inject(Translations);
  private readonly videoStills = inject(VideoStills);

  readonly item = input.required<MediaRow>();

  protected readonly author = computed(() => `${this.item().author_name} ${this.item().author_surname}`);
  protected readonly place = computed(() => appAddress(this.item().objid, apps[GALLERY].uri));
  protected readonly film = computed(() => {
    const { type } = this.item();
    return type === 'video-file' || type === 'vimeo' || type === 'youtube' ? type : undefined;
  });
  protected readonly name = computed(() => {
    const title = this.item().title || this.translations.get('MISC.UNTITLED');
    return this.film() ? `${this.translations.get('MISC.PLAY_VIDEO')}: ${title}` : title;
  });
  /** Where a list has none, the host of the film may. */
  protected readonly still = computed(() => {
    const { thumbnail, type, image: link, res_link } = this.item();
    return !thumbnail && (type === 'vimeo' || type === 'youtube')
      ? this.videoStills.of({ type, link, res_link })
      : undefined;
  });
  protected readonly icons = { missing: apps[GALLERY].icon, play: mdiPlay };

  /** It is reached through the open box, wherever below it was shared. */
  protected open(): void {
    const objid = Number(this.box()?.objid);
    this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', {
      objid,
      id: this.item().id,
      type: this.film() ?? 'img',
    });
  }
}
