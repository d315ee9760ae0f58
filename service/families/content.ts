/*
 * Shows a single item that came with a message, or changes its texts. Both paths first find the
 * item together with its message, because the right to read or edit depends on the message. A
 * change is stored as a new item in place of the old one, and its record is the answer.
 */
import { Family as Kind, families } from '../../src/contract/families';
import type { SingleContent } from '../../src/contract/messages';
import { changeItem } from '../data/changes';
import { data } from '../data/current';
import { mayDelete, mayRead, messageWith } from '../data/messages';
import type { Person, StoredItem } from '../data/model';
import type { Family, SignedInAsk } from '../family';
import { listedItem } from '../records/listed-items';
import { singleContent } from '../records/single-content';
import { refuse } from '../refusal';

/** One thing that came with a message, looked at in full or told anew. */
export const content: Family = {
  signedIn: {
    'POST blog/updateBlog get-single-content': (ask) => single(ask, 'blogging'),
    'POST doc/updateDoc get-single-content': (ask) => single(ask, 'files'),
    'POST media/update get-single-content': (ask) => single(ask, 'media'),

    'POST blog/updateBlog update': (ask) => {
      const { title, content } = ask.fields;
      return changed(ask, 'blogging', { title, content });
    },
    'POST doc/updateDoc update': (ask) => {
      // The request says text where the item says description. The names passed on must be those
      // of the item, since they are written over it as they are.
      const { title, text: description, filename } = ask.fields;
      return changed(ask, 'files', { title, description, filename });
    },
    'POST media/update update': (ask) => {
      const { title, text: description } = ask.fields;
      return changed(ask, 'media', { title, description });
    },
  },
};

/** What is of another kind has another address, and shows nothing here. */
function single({ user, fields }: SignedInAsk, kind: Kind): SingleContent {
  // Refuses before anything is told if the item is missing or the user may not read its message.
  const { item, message } = itemFor(user, fields.contentId);
  const told = singleContent(item, message, user);
  return families[item.type] === kind ? told : { ...told, attachments: [] };
}

/** A text that is not sent stays as it was, an empty one empties. */
function changed({ user, fields }: SignedInAsk, kind: Kind, texts: Record<string, unknown>) {
  const { item, message } = itemFor(user, fields.msgid);
  // The kind is checked before the right to edit, so an item of another kind is refused as gone
  // even to its author.
  if (families[item.type] !== kind) {
    refuseGone();
  }
  // The author of the message may edit its items, and so may whoever can edit its box: the same
  // rule as for deleting.
  if (!mayDelete(user, message)) {
    refuse(
      'Solo chi l’ha condiviso o un amministratore può modificarlo.',
      'Only who shared it or an administrator can edit it.',
    );
  }
  // With a title of "Plan" and no description sent, only the title is replaced. A null is kept
  // here and becomes an empty text below.
  const sent = Object.entries(texts).filter(([, text]) => text !== undefined);
  const after: StoredItem = {
    ...item,
    ...Object.fromEntries(sent.map(([name, text]) => [name, String(text ?? '')])),
  };
  changeItem(after);
  return [listedItem(after, message, user)];
}

/**
 * Unknown ids and unreadable messages get the same refusal, so the answer does not tell them
 * apart. An id that is no number becomes NaN, which equals no id.
 */
function itemFor(user: Person, id: unknown) {
  const item = data.items.find((candidate) => candidate.id === Number(id));
  const message = item && messageWith(item.messageId);
  return message && mayRead(user, message) ? { item, message } : refuseGone();
}

/**
 * Never returns, which is why callers can go on as if item and message exist.
 */
const refuseGone = (): never => refuse('Questo contenuto non c’è più.', 'This content is gone.');
