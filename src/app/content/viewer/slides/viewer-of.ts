import type { ContentItem } from '../../../../contract/attachments';
import { webAddress } from '../../../core/web-address';
import { getYoutubeVideoId } from '../../../ui/attachments/video-stills';

/** The setting of the viewer elsewhere that shows an item, and what that viewer knows it by, if it does. */
export function viewerOf({ type, link, preview_url }: ContentItem) {
  switch (type) {
    case 'youtube':
      return { setting: 'YOUTUBE_PLAYER', key: videoId(getYoutubeVideoId(link)) } as const;
    case 'vimeo':
      return { setting: 'VIMEO_PLAYER', key: videoId(/\/(\d+)\/?(?:[?#]|$)/.exec(link)?.[1]) } as const;
    default:
      return {
        setting: 'DOCUMENT_VIEWER',
        key: webAddress(type === 'internal' ? preview_url : link),
      } as const;
  }
}

const videoId = (id: string | undefined): string | undefined => (id && /^[\w-]+$/.test(id) ? id : undefined);
