import type { Bit } from './basics';

/** A document, a link or a report in the list of a box's files. */
export interface DocItem {
  id: number;
  objid: number;
  objname: string;
  objtype: 'place' | 'context';
  title: string;
  /** Description. */
  text: string;
  /** URL that opens the file, link or report. */
  content: string;
  filename: string;
  /** File extension without the dot. Empty unless the file was uploaded. */
  extension: string;
  type: 'internal' | 'dropbox' | 'googledrive' | 'onedrive' | 'weblink' | 'power-bi';
  date: string;
  author: string;
  author_image: string;
  /** "1" if the reader may edit and delete the file. */
  edit: Bit;
}

/** An external source of business reports that the user has connected. */
export interface ReportApp {
  id: number;
  title: string;
  /** Id of this source in the external system. */
  value: string;
}
