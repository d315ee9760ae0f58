import { Rows } from '../../data/rows';
import { firstMessages } from './first-data/messages';

/** Ids grow with time, and no reply has the id of a message: some requests name either. */
export interface StoredMessage {
  readonly id: number;
  readonly boxId: number;
  readonly authorId: number;
  readonly date: string;
  readonly content: string;
  /** Whom it was sent to. */
  readonly groupIds: readonly number[];
  /** Ids of people. */
  readonly seenBy: readonly number[];
  /** Newest first. */
  readonly replies: readonly StoredReply[];
}

export type StoredReply = Pick<StoredMessage, 'id' | 'authorId' | 'date' | 'content'>;

/** Newest first. */
export const messages = new Rows<StoredMessage>(() => firstMessages().messages);
