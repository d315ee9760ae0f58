import type { Bit } from './basics';
import type { NoteValues } from './notes';

/** Something attached to a message: a picture, video, document, note, task and so on, depending on `type`. */
export type Attachment =
  | ImageAttachment
  | { type: 'video-file'; id: number; title: string; link: string }
  | { type: 'youtube' | 'vimeo'; id: number; link: string; res_link: string }
  | { type: 'weblink'; link: string; filename: string }
  | ({ type: 'blogging'; id: number } & NoteValues)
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

/**
 * An attachment with all of its details, including those of a note. Fields that don't apply to its `type` are empty.
 */
export interface ContentItem extends NoteValues {
  type: Attachment['type'];
  id: number;
  /** 1 for the requested attachment, 0 for the others of the same message. */
  active: 0 | 1;
  title: string;
  description: string;
  filename: string;
  /** URL of an uploaded document that external viewers can open without a session. May be empty. */
  preview_url: string;
  link: string;
  /** URL of the attached picture itself, or of a still image of a YouTube or Vimeo video. */
  res_link: string;
  pbi: ReportAccess | null;
}

/** Temporary access to an embedded business report. */
export interface ReportAccess {
  embed_url: string;
  report_id: string;
  token: string;
}

/** An uploaded file in the request that sends a new message. */
export interface UploadedFile {
  /** Number of the file within the message. */
  id: number;
  /** Key of the file in the upload storage. */
  file_key: string;
  filename: string;
}

export interface ImageAttachment {
  type: 'image' | 'private-image' | 'dropbox-image' | 'onedrive-image' | 'googledrive-image';
  id: number;
  res_link: string;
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
  /** Status of the reader's own answer to a homework. */
  task_homework_status: '' | 'SUBMITTED' | 'CHECKED';
  /** 1 if the reader is the teacher of this homework. */
  is_admin_author: 0 | 1;
  task_attachment: boolean;
}
