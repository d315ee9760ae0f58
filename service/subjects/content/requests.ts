/*
 * Serves the actions on one item: opening, editing, deleting and choosing the groups that see it.
 * Reading goes through `itemFor`, which refuses items that are missing or hidden from the user.
 * Changes go through `editableItem`, which also checks the kind and the right to edit. After an
 * edit, the answer is built from what `items.change` returns, not from the item found before.
 */
import { Family as Kind, families } from '../../../src/contract/families';
import type { GroupName } from '../../../src/contract/groups';
import type { SingleContent } from '../../../src/contract/messages';
import { noteValues } from '../../../src/contract/notes';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { groupsOf } from '../groups/membership';
import { mayDelete, recipientsOf } from '../messages/reading';
import { sharedGroup } from '../messages/records';
import type { Person } from '../people/data';
import { moment } from './companions';
import { StoredItem, items } from './data';
import { itemWith, maySee, messageOf } from './items';
import { listedItem } from './listed-items';
import { singleContent } from './single-content';

/** Opening, editing, sharing and deleting a single item that came with a message. */
export const contentRequests: Requests = {
  signedIn: {
    'POST blog/updateBlog get-single-content': (ask) => single(ask, 'blogging'),
    'POST doc/updateDoc get-single-content': (ask) => single(ask, 'files'),
    'POST media/update get-single-content': (ask) => single(ask, 'media'),

    'POST doc/updateDoc get-url': ({ user, fields }) => {
      // The address is taken from the list record, so both lead to the same place. A record
      // without `filename`, such as that of a picture, is refused.
      const document = listedItem(itemFor(user, fields.fileid), user);
      return 'filename' in document ? { url: document.content } : refuseGone();
    },

    'POST blog/updateBlog update': (ask) => changed(ask, 'blogging', noteValues(ask.fields)),
    'POST doc/updateDoc update': (ask) => {
      // The request says `text` where the item has `description`. Only the names passed on here
      // reach the item, so other fields of the request change nothing.
      const { title, text: description, filename } = ask.fields;
      return changed(ask, 'files', { title, description, filename });
    },
    'POST media/update update': (ask) => {
      const { title, text: description } = ask.fields;
      return changed(ask, 'media', { title, description });
    },
    'POST planner/planUpdate update': (ask) => {
      const { title, descr, start, end } = ask.fields;
      // Times that were not sent must go before `moment` converts the rest. A request with only a
      // new `start` thus keeps the old `end`.
      const times = Object.entries({ start, end }).filter(([, time]) => time !== undefined);
      return changed(ask, 'planner', {
        title,
        descr,
        ...Object.fromEntries(times.map(([name, time]) => [name, moment(time)])),
      });
    },

    'POST blog/updateBlog delete-blg': (ask) => deleted(ask, 'blogging'),
    'POST doc/updateDoc delete-file': (ask) => deleted(ask, 'files'),
    'POST media/update delete-mda': (ask) => deleted(ask, 'media'),
    'POST task/taskUpdate delete-blg': (ask) => deleted(ask, 'task'),
    'POST planner/planUpdate delete-cal': (ask) => deleted(ask, 'planner'),

    'POST blog/updateBlog get-rel-groups': groupsToChoose,
    'POST doc/updateDoc get-rel-groups': groupsToChoose,
    'POST media/update get-rel-groups': groupsToChoose,

    'POST blog/updateBlog modify-rel-groups': (ask) => shareWithGroups(ask, 'blogging'),
    'POST doc/updateDoc modify-rel-groups': (ask) => shareWithGroups(ask, 'files'),
    'POST media/update modify-rel-groups': (ask) => shareWithGroups(ask, 'media'),

    'POST message/messageUpdate get-rel-groups-blog': groupsThatSee,
    'POST message/messageUpdate get-rel-groups-event': groupsThatSee,
    'POST message/messageUpdate get-rel-groups-file': groupsThatSee,
    'POST message/messageUpdate get-rel-groups-media': groupsThatSee,
    'POST message/messageUpdate get-rel-groups-task': groupsThatSee,
  },
};

/**
 * Returns the message of an item with all its attachments, or without them if the request is for another kind of item.
 */
function single({ user, fields }: SignedInAsk, kind: Kind): SingleContent {
  const item = itemFor(user, fields.contentId);
  const content = singleContent(item, user);
  return families[item.type] === kind ? content : { ...content, attachments: [] };
}

/** Changes the texts of an item. Texts that are not sent stay as they are; an empty text clears the old one. */
function changed({ user, fields }: SignedInAsk, kind: Kind, texts: Record<string, unknown>) {
  // Only `undefined` counts as not sent. A `null` is kept here and becomes an empty text below,
  // which clears the old one.
  const sent = Object.entries(texts).filter(([, text]) => text !== undefined);
  const after = items.change(
    editableItem(user, fields.msgid, kind),
    Object.fromEntries(sent.map(([name, text]) => [name, String(text ?? '')])),
  );
  return [listedItem(after, user)];
}

/** Deletes an item. The message and its other attachments stay. */
function deleted({ user, fields }: SignedInAsk, kind: Kind) {
  const item = editableItem(user, fields.msgid, kind);
  const record = listedItem(item, user);
  // `itemWith` hands out the very object held in `items.all`, so identity is enough, and another
  // item with equal content does not match.
  items.remove((other) => other === item);
  return [[record]];
}

function shareWithGroups({ user, fields }: SignedInAsk, kind: Kind) {
  const item = editableItem(user, fields.tgcontent, kind);
  const chosen = Array.isArray(fields.newgroups) ? fields.newgroups.map(Number) : [];
  // Starting from the groups of the box drops ids of other boxes and duplicates. If the box has
  // groups 3, 5 and 8 and the request names 8, 9 and 3, the item gets 3 and 8.
  const groupIds = groupsOf(messageOf(item).boxId)
    .map(({ id }) => id)
    .filter((id) => chosen.includes(id));
  // An empty list would still replace the groups of the message in `messageOf`, so it must be
  // refused before it is stored.
  if (groupIds.length === 0) {
    refuse(
      'Scegli almeno un gruppo: solo chi ne fa parte può vedere questo contenuto.',
      'Choose at least one group: only its members can see this content.',
    );
  }
  const after = items.change(item, { groupIds });
  return [listedItem(after, user), groupsAround(after)];
}

function groupsToChoose({ user, fields }: SignedInAsk) {
  return groupsAround(itemFor(user, fields.tgcontent));
}

function groupsThatSee({ user, fields }: SignedInAsk): GroupName[] {
  return recipientsOf(messageOf(itemFor(user, fields.tgcontent))).map(({ name: groupname }) => ({
    groupname,
  }));
}

/** All groups of the item's box, each with whether it can see the item. */
function groupsAround(item: StoredItem) {
  // `messageOf` puts the item's own groups in place of those of the message, if it has some. The
  // marks therefore follow the item and not the message.
  const { boxId, groupIds } = messageOf(item);
  return groupsOf(boxId).map((group) => sharedGroup(group, groupIds.includes(group.id)));
}

/**
 * An id that is not a number becomes `NaN`, finds nothing and is refused like a missing item.
 */
function itemFor(user: Person, id: unknown): StoredItem {
  const item = itemWith(Number(id));
  return item && maySee(user, item) ? item : refuseGone();
}

/**
 * The order of the checks matters: a user who cannot see the item is told that it is gone, and not
 * that editing it takes more rights. `mayDelete` decides about editing and sharing as well as
 * deleting.
 */
function editableItem(user: Person, id: unknown, kind: Kind): StoredItem {
  const item = itemFor(user, id);
  if (families[item.type] !== kind) {
    refuseGone();
  }
  return mayDelete(user, messageOf(item))
    ? item
    : refuse(
        'Solo chi ha condiviso questo contenuto o un amministratore può modificarlo o eliminarlo.',
        'Only the person who shared this content or an administrator can edit or delete it.',
      );
}

/**
 * The return type `never` lets this stand where an item or a record is expected, as in `itemFor`.
 */
const refuseGone = (): never =>
  refuse(
    'Questo contenuto è stato eliminato o non è più condiviso con te.',
    'This content has been deleted, or is no longer shared with you.',
  );
