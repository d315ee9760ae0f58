import type { ContentItem } from '../../../../contract/attachments';
import { webAddress } from '../../../core/web-address';
import { getYoutubeVideoId } from '../../../ui/attachments/video-stills';

interface Viewer {
  setting: 'DOCUMENT_VIEWER' | 'YOUTUBE_PLAYER' | 'VIMEO_PLAYER';
  /** URL or id of the item, as the viewer expects it. `undefined` if the viewer can't show the item. */
  key?: string;
}

/** Returns the external viewer for an item. There is one for documents, and one for each video host. */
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
