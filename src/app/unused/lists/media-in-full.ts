import { Injectable, inject } from '@angular/core';

import type { ContentItem } from '../../../contract/attachments';
import type { MediaItem } from '../../../contract/media';
import { Broadcaster, ViewedList } from '../../core/broadcaster';
import { noteDefaults } from '../../stores/note-fields';

/** Opens a list of pictures and films in the viewer, which shows them one at a time. */
@Injectable({ providedIn: 'root' })
export class MediaInFull {
  private readonly broadcaster = inject(Broadcaster);

  /** The viewer shows the item with this `id` first. */
  show(media: readonly MediaItem[], id: number): void {
    this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', viewedMedia(media, id));
  }
}

export const viewedMedia = (media: readonly MediaItem[], id: number): ViewedList => ({
  type: 'list',
  items: media.map(itemOf),
  id,
});

const itemOf = ({ type, id, title, descr, image, image_res }: MediaItem): ContentItem => ({
  ...noteDefaults,
  type,
  id,
  active: 0,
  title,
  description: descr,
  filename: '',
  preview_url: '',
  link: image,
  res_link: image_res,
  pbi: null,
});
