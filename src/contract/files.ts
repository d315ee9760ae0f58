import type { Bit } from './basics';

/** A document, a link or a report in the list of a box's files. */
export interface DocItem {
  id: number;
  objid: number;
  objname: string;
  objtype: 'place' | 'context';
  title: string;
  /** Its description. */
  text: string;
  /** The address that it opens from. */
  content: string;
  filename: string;
  /** Without the dot; '' for what is no uploaded file. */
  extension: string;
  type: 'internal' | 'dropbox' | 'googledrive' | 'onedrive' | 'weblink' | 'power-bi';
  date: string;
  author: string;
  author_image: string;
  /** "1": the reader may edit and delete it. */
  edit: Bit;
}

/** A source of business reports that the user has connected. */
export interface ReportApp {
  id: number;
  title: string;
  /** Its id where the reports lie. */
  value: string;
}
