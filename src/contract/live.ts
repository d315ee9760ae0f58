/** Event of the live channel. Contains ids only; listeners load the data themselves. */
export type AppEvent =
  | {
      event_type: 'new-message';
      /** Id of the author. */
      user_id: number;
      /** Ids of the message's box and of all boxes above it, up to the Oxel. */
      upper_contexts: string[];
    }
  | {
      event_type: 'reply-message';
      /** Id of the user who replied. */
      user_id: number;
      /** Id of the message that was answered. */
      message_id: string;
    }
  | { event_type: 'invitation' };
