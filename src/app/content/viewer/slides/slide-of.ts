import type { Signal, Type } from '@angular/core';

import type { ContentItem } from '../../../../contract/attachments';
import { webAddress } from '../../../core/web-address';
import { kindNamed } from '../../../ui/attachments/file-kinds';
import { viewerOf } from './viewer-of';

/** A slide is a picture, which the carousel shows itself, or a component, which is loaded when it is needed. */
export type Slide = { picture: string } | { load: () => Promise<SlideView> };
export type SlideView = Type<{ item: Signal<ContentItem | undefined> }>;

export const noPreview: Slide = { load: async () => (await import('./vn-no-preview')).VnNoPreview };
export const film: Slide = { load: async () => (await import('./vn-video')).VnVideo };
export const framed: Slide = { load: async () => (await import('./vn-framed')).VnFramed };
export const report: Slide = { load: async () => (await import('../report/vn-report')).VnReport };

export function slideOf(item: ContentItem): Slide {
  switch (item.type) {
    case 'image':
    case 'private-image':
    case 'dropbox-image':
    case 'onedrive-image':
    case 'googledrive-image':
      return item.res_link ? { picture: item.res_link } : noPreview;
    case 'video-file':
      return film;
    case 'youtube':
    case 'vimeo':
      return viewerOf(item).key ? framed : noPreview;
    case 'power-bi':
      return report;
    case 'internal':
    case 'googledrive':
    case 'weblink':
      return documentSlide(item);
    default:
      // Dropbox and OneDrive show documents only to people who have an account there.
      return noPreview;
  }
}

function documentSlide(item: ContentItem): Slide {
  const { filename, preview_url: picture } = item;
  if (!webAddress(picture)) {
    return noPreview;
  }
  switch (kindNamed(filename).shownAs) {
    case 'picture':
      return { picture };
    case 'film':
      return film;
    case 'paper':
      return viewerOf(item).key ? framed : noPreview;
    default:
      // Browsers can't show `.ai` files, but their preview is a picture.
      return /\.ai$/i.test(filename) ? { picture } : noPreview;
  }
}
