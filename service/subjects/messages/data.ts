import { Rows } from '../../data/rows';
import { firstMessages } from './first-data/messages';

/** Ids grow with time. Messages and replies never share an id, because some requests accept either. */
export interface StoredMessage {
  readonly id: number;
  readonly boxId: number;
  readonly authorId: number;
  readonly date: string;
  readonly content: string;
  /** Ids of the groups that the message was sent to. */
  readonly groupIds: readonly number[];
  /** Ids of people. */
  readonly seenBy: readonly number[];
  /** Newest first. */
  readonly replies: readonly StoredReply[];
}

export type StoredReply = Pick<StoredMessage, 'id' | 'authorId' | 'date' | 'content'>;

/** Newest first. */
export const messages = new Rows<StoredMessage>(() => firstMessages().messages);
