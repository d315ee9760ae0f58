import type { Bit } from './basics';

export interface Note {
  id: number;
  objid: number;
  objname: string;
  title: string;
  /** HTML. */
  content: string;
  author: string;
  authorimage: string;
  date: string;
  edit: Bit;
  type?: 'blogging';
}
