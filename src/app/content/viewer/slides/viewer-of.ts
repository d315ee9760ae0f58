import type { ContentItem } from '../../../../contract/attachments';
import { webAddress } from '../../../core/web-address';
import { getYoutubeVideoId } from '../../../ui/attachments/video-stills';

interface Viewer {
  setting: 'DOCUMENT_VIEWER' | 'YOUTUBE_PLAYER' | 'VIMEO_PLAYER';
  /** What it knows the item by. None: it can't show it. */
  key?: string;
}

/** The viewer that lies elsewhere and shows documents, or videos of one host. */
export function viewerOf({ type, link, preview_url }: ContentItem): Viewer {
  switch (type) {
    case 'youtube':
      return { setting: 'YOUTUBE_PLAYER', key: videoId(getYoutubeVideoId(link)) };
    case 'vimeo':
      return { setting: 'VIMEO_PLAYER', key: videoId(/\/(\d+)\/?(?:[?#]|$)/.exec(link)?.[1]) };
    default:
      return { setting: 'DOCUMENT_VIEWER', key: webAddress(type === 'internal' ? preview_url : link) };
  }
}

const videoId = (id: string | undefined): string | undefined => (id && /^[\w-]+$/.test(id) ? id : undefined);
