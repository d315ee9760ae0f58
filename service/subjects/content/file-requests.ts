/*
 * Answers requests for the file or address behind an item, found by its id. Both handlers search
 * only the items that the signed-in user may see, so a hidden id gets the same refusal as one that
 * does not exist. Documents become files through `fileOf`, while media come from their upload or
 * by a redirect.
 */
import { insistOn, refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { Person } from '../people/data';
import { StoredDocument, StoredItem, items } from './data';
import { fileOf } from './documents';
import { maySee } from './items';

/** Files, pictures and films from messages, for browser windows, players and downloads. */
export const fileRequests: Requests = {
  signedIn: {
    'GET file/id/:id': ({ user, params }) => {
      const id = Number(params.id);
      const document = readableItems(user)
        .flatMap(documentsOf)
        .find((candidate) => candidate.id === id);
      return document
        ? fileOf(document)
        : refuse(
            'Questo documento è stato eliminato o non è più condiviso con te.',
            'This document has been deleted, or is no longer shared with you.',
          );
    },

    'GET media/id/:id': ({ user, params, query }) => {
      insistOn(query, 'Authentication');
      const item = readableItems(user).find(({ id }) => id === Number(params.id));
      if (!item || !('address' in item)) {
        return refuse(
          'Questo contenuto è stato eliminato o non è più condiviso con te.',
          'This content has been deleted, or is no longer shared with you.',
        );
      }
      // With `isUrl` the address itself is the answer, even if the item has an upload.
      if (query.isUrl === 'true') {
        return item.address;
      }
      return item.upload ?? new Response(null, { status: 302, headers: { Location: item.address } });
    },
  },
};

const readableItems = (user: Person): StoredItem[] => items.all.filter((item) => maySee(user, item));

/**
 * The documents of a task are found by their own ids, not by that of the task.
 */
function documentsOf(item: StoredItem): readonly StoredDocument[] {
  if (item.type === 'task') {
    return item.files;
  }
  return 'filename' in item && item.type !== 'weblink' ? [item] : [];
}
