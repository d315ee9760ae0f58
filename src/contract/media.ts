import type { Attachment } from './attachments';
import type { Bit } from './basics';

/** A picture or a video in the gallery of a box. */
export interface MediaItem {
  id: number;
  objid: number;
  objname: string;
  title: string;
  descr: string;
  type: Extract<Attachment, { res_link: string } | { type: 'video-file' }>['type'];
  /** URL of the picture or the video itself. */
  image: string;
  /** URL of the picture, or of a still image of a YouTube or Vimeo video. */
  image_res: string;
  thumbnail: string;
  author: string;
  author_name: string;
  author_surname: string;
  author_image: string;
  edit: Bit;
}
