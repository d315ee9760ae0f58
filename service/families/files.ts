/*
 * Serves documents and media by id, searching only items whose message the user may read. A
 * document is answered with its upload or a PDF drawn on the spot, a medium with its upload, its
 * address or a redirect there.
 */
import { data } from '../data/current';
import { mayRead, messageWith } from '../data/messages';
import type { Person, StoredDocument, StoredItem } from '../data/model';
import type { Family } from '../family';
import { pdfSaying } from '../pdf';
import { refuse } from '../refusal';

/** What came with messages, for windows of its own, for players and to be saved. */
export const files: Family = {
  signedIn: {
    'GET file/id/:id': ({ user, params }) => {
      const id = Number(params.id);
      // A file within a task is found by its own id, other documents by that of their item.
      const document = readableItems(user)
        .flatMap(documentsOf)
        .find((candidate) => candidate.id === id);
      return document
        ? fileOf(document)
        : refuse('Questo documento non esiste più.', 'This document is gone.');
    },

    'GET media/id/:id': ({ user, params, query }) => {
      const item = readableItems(user).find(({ id }) => id === Number(params.id));
      if (!item || !('address' in item)) {
        return refuse('Questo contenuto non esiste più.', 'This content is gone.');
      }
      if (query.isUrl === 'true') {
        // Here the caller wants the address as text, even if there is an upload.
        return item.address;
      }
      return item.upload ?? new Response(null, { status: 302, headers: { Location: item.address } });
    },
  },
};

/** A document of the first data is drawn from its name. */
export function fileOf({ filename, upload }: StoredDocument): File {
  // "notes" becomes "notes.pdf", "notes.pdf" stays, and "plan.docx" becomes "plan.docx.pdf". An
  // upload keeps its own name.
  const name = filename.replace(/(\.pdf)?$/, '.pdf');
  return upload ?? new File([pdfSaying(name)], name, { type: 'application/pdf' });
}

/**
 * Every item must have its message in the data, since mayRead fails without one.
 */
const readableItems = (user: Person): StoredItem[] =>
  data.items.filter(({ messageId }) => mayRead(user, messageWith(messageId)!));

/**
 * A task yields its files, which may be none. Web links have a filename too, but there is no
 * document behind it to open.
 */
function documentsOf(item: StoredItem): readonly StoredDocument[] {
  if (item.type === 'task') {
    return item.files;
  }
  return 'filename' in item && item.type !== 'weblink' ? [item] : [];
}
