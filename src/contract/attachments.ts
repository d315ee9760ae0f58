import type { Bit } from './basics';

/** What comes with a message, told apart by `type`. */
export type Attachment =
  | ImageAttachment
  | { type: 'video-file'; id: number; title: string; link: string }
  | { type: 'youtube' | 'vimeo'; id: number; link: string; res_link: string }
  | { type: 'weblink'; link: string; filename: string }
  | { type: 'blogging'; id: number; title: string; content: string }
  | {
      type: 'internal' | 'dropbox' | 'googledrive' | 'onedrive';
      id: number;
      filename: string;
      link?: string;
    }
  | {
      type: 'power-bi';
      id: number;
      title: string;
      pbi: ReportAccess;
    }
  | { type: 'planner'; id: number; title: string; descr: string; start: string; end: string }
  | TaskAttachment;

/** One thing that came with a message, asked for by itself. Which fields say something depends on its type. */
export interface ContentItem {
  type: Attachment['type'];
  id: number;
  /** 1: the one that was asked for. */
  active: 0 | 1;
  title: string;
  description: string;
  filename: string;
  /** Where an uploaded document opens from without a session, for viewers that lie elsewhere. '' for want of one. */
  preview_url: string;
  link: string;
  /** Of a picture. */
  res_link: string;
  /** Of a note: markup. */
  content: string;
  pbi: ReportAccess | null;
}

/** What opens a business report for a while. */
export interface ReportAccess {
  embed_url: string;
  report_id: string;
  token: string;
}

/** What a new message says of a file that it brings. */
export interface UploadedFile {
  /** Its number in the message. */
  id: number;
  /** Where the upload storage has it. */
  file_key: string;
  filename: string;
}

export interface ImageAttachment {
  type: 'image' | 'private-image' | 'dropbox-image' | 'onedrive-image' | 'googledrive-image';
  id: number;
  res_link: string;
  image_res: string;
  thumbnail: string;
  link?: string;
}

export interface TaskAttachment {
  type: 'task';
  id: number;
  title: string;
  link: '';
  start: string;
  deadline: string;
  end: string;
  done: Bit;
  assigned_to_name: string;
  responsible_name: string;
  doneby_name: string;
  task_type: 'tasks' | 'homework';
  /** How far the reader's own answer is. */
  task_homework_status: '' | 'SUBMITTED' | 'CHECKED';
  /** 1: the reader is its teacher. */
  is_admin_author: 0 | 1;
  /** Files came with it. */
  task_attachment: boolean;
}
