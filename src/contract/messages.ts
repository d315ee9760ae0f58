import type { Attachment, ContentItem } from './attachments';
import type { Bit } from './basics';
import type { Family } from './families';
import type { SessionUser } from './session';

/** Points in time are texts such as "2026-03-09 14:30:00", the wall clock of the service's zone. */
export interface Message {
  id: string;
  content: string;
  date: string;
  author: string;
  /** The id of a `SessionUser`. */
  author_id: number;
  authoruid: string;
  authorimage: string;
  /** The box that it was written in, and its Oxel. */
  objid: number;
  objname: string;
  contexticon: string;
  placeid: number;
  placename: string;
  placeicon: string;
  /** "1": the reader may delete it. */
  delperm: Bit;
  /** Present when the reader may know who has seen it. */
  seen_permission?: 1;
  message_seen: 0 | 1;
  extratype: '' | Family;
  attachments: Attachment[];
  /** On the last row of a list when older ones exist. */
  nextpage?: true;
}

/** A message by one thing that it brought: that one and its neighbours, in full. */
export interface SingleContent extends Omit<Message, 'attachments'> {
  attachments: ContentItem[];
}

export interface Reply {
  id: string;
  /** The id of the answered message. */
  replyto: string;
  content: string;
  date: string;
  author: string;
  author_id: number;
  authoruid: string;
  authorimage: string;
}

/** Who has seen a message. */
export interface SeenByRecord {
  total: number;
  users: Pick<SessionUser, 'image' | 'name' | 'surname'>[];
}
