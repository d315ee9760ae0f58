import type { ContentItem } from '../../../../contract/attachments';
import { webAddress } from '../../../core/web-address';
import { getYoutubeVideoId } from '../../../ui/attachments/video-stills';

/** Where a document opens from, for viewers that lie elsewhere. */
export function documentAddress({ type, link, preview_url }: ContentItem): string | undefined {
  return webAddress(type === 'internal' ? preview_url : link);
}

/** By what its host knows a video. */
export function videoId({ type, link }: ContentItem): string | undefined {
  const id = type === 'youtube' ? getYoutubeVideoId(link) : /\/(\d+)\/?(?:[?#]|$)/.exec(link)?.[1];
  return id && /^[\w-]+$/.test(id) ? id : undefined;
}
