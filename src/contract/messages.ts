import type { Attachment, ContentItem } from './attachments';
import type { Bit, TextId } from './basics';
import type { Family } from './families';
import type { SessionUser } from './session';

/** Dates are strings such as "2026-03-09 14:30:00", in the service's time zone. */
export interface Message {
  id: TextId;
  content: string;
  date: string;
  author: string;
  /** `SessionUser.id` of the author. */
  author_id: number;
  authoruid: string;
  authorimage: string;
  /** The box that contains the message (`objid`, `objname`) and its Oxel (`placeid`, `placename`). */
  objid: number;
  objname: string;
  contexticon: string;
  placeid: number;
  placename: string;
  placeicon: string;
  /** "1" if the reader may delete the message. */
  delperm: Bit;
  /** 1 if the reader may see who has read the message. */
  seen_permission?: 0 | 1;
  message_seen: 0 | 1;
  extratype: '' | Family;
  attachments: Attachment[];
  /** Present on the last row of a list if there are older messages. */
  nextpage?: true;
}

/** Response to a request for one attachment: its message, with full details of all attachments. */
export interface SingleContent extends Omit<Message, 'attachments'> {
  attachments: ContentItem[];
}

export interface Reply {
  id: TextId;
  /** Id of the message that was answered. */
  replyto: string;
  content: string;
  date: string;
  author: string;
  author_id: number;
  authoruid: string;
  authorimage: string;
}

export interface SeenByRecord {
  total: number;
  users: Pick<SessionUser, 'image' | 'name' | 'surname'>[];
}
