/*
 * Handles the requests that write to `messages`. An id from the client may mean a message or a
 * reply, so deleting and editing first resolve it with `writtenFor`, then check the user's rights,
 * and only then change the data. Replies live inside their message, so changing one means
 * replacing the message's `replies`.
 */
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { listedItem } from '../content/listed-items';
import { messages } from './data';
import { itemsOf, mayDelete, mayRead, messageWith, writtenFor } from './reading';
import { messageRecord } from './records';
import { removeMessages } from './removing';
import { asSeenBy, writeMessage, writeReply } from './writing';

/** Writing, answering, changing and deleting messages, and marking them as seen. */
export const messageChangeRequests: Requests = {
  signedIn: {
    // Returns attachments in the format of the box's lists, so that the client can add them to these lists.
    'POST message/messageUpdate insert-msg': ({ user, fields }) => {
      const message = writeMessage(user, fields);
      const attachments = itemsOf(message).map((item) => listedItem(item, user));
      return [{ ...messageRecord(message, user), attachments }, null];
    },

    'POST message/messageUpdate reply-msg': ({ user, fields }) => writeReply(user, fields),

    'POST message/messageUpdate delete-msg': ({ user, fields }) => {
      const { message, reply } = writtenFor(user, fields.msgid);
      // For a message, `reply` is undefined and the first comparison is true, so `mayDelete` alone
      // decides. A reply can be deleted by its author or by whoever may delete the message around
      // it.
      if (reply?.authorId !== user.id && !mayDelete(user, message)) {
        refuse(
          'Solo chi ha scritto il messaggio o un amministratore può eliminarlo.',
          'Only the author of the message or an administrator can delete it.',
        );
      }
      if (reply) {
        messages.change(message, { replies: message.replies.filter((other) => other !== reply) });
      } else {
        removeMessages((other) => other === message);
      }
    },

    'PUT message/:id': ({ user, params, fields }) => {
      const { message, reply } = writtenFor(user, params.id);
      // The author of the reply counts here, not that of the message above it, and `mayDelete`
      // gives no right to edit.
      if ((reply ?? message).authorId !== user.id) {
        refuse(
          'Solo chi ha scritto il messaggio può modificarlo.',
          'Only the author of the message can edit it.',
        );
      }
      const content = String(fields.content ?? '');
      if (reply) {
        // Copies only the edited reply, which keeps its id, date and place in the newest-first
        // order.
        const replies = message.replies.map((other) => (other === reply ? { ...reply, content } : other));
        messages.change(message, { replies });
      } else {
        messages.change(message, { content });
      }
    },

    'PUT message/view/ids': ({ user, fields }) => {
      const ids = Array.isArray(fields.msg_ids) ? fields.msg_ids.map(Number) : [];
      const seen = ids.filter((id) => {
        const message = messageWith(id);
        // Drops ids of replies, unknown ids and NaN without refusing the request: ["12", "x"]
        // marks message 12, if readable, and returns ["12"].
        return message?.id === id && mayRead(user, message);
      });
      messages.changeEach((message) => (seen.includes(message.id) ? asSeenBy(user, message) : message));
      return { success: seen.map(String) };
    },
  },
};
