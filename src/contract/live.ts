/** What the live channel tells a user, in ids alone: whoever shows it fetches it. */
export type AppEvent =
  | {
      event_type: 'new-message';
      /** Its author. */
      user_id: number;
      /** The box that it was written in, and all above it up to the Oxel. */
      upper_contexts: string[];
    }
  | {
      event_type: 'reply-message';
      /** Who replied. */
      user_id: number;
      /** The answered message. */
      message_id: string;
    }
  | { event_type: 'invitation' };
