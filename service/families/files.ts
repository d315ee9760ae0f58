import { data } from '../data/current';
import { mayRead, messageWith } from '../data/messages';
import type { Person } from '../data/model';
import type { Family } from '../family';
import { pdfSaying } from '../pdf';
import { refuse } from '../refusal';

/** Files that people open in a window of its own, or save. */
export const files: Family = {
  signedIn: {
    'GET file/id/:id': ({ user, params }) => {
      const name = documentFor(user, params.id).replace(/(\.pdf)?$/, '.pdf');
      return new Response(new Uint8Array(pdfSaying(name)), {
        headers: {
          'content-type': 'application/pdf',
          'content-disposition': `inline; filename*=UTF-8''${encodeURIComponent(name).replace(/['()*]/g, percent)}`,
        },
      });
    },
  },
};

/** The name of a document that came with a message, from here or from somebody's drive. */
function documentFor(user: Person, id: string): string {
  const item = data.items.find((candidate) => candidate.id === Number(id));
  const message = item && messageWith(item.messageId);
  return message && mayRead(user, message) && 'filename' in item && item.type !== 'weblink'
    ? item.filename
    : refuse('Questo documento non esiste più.', 'This document is gone.');
}

const percent = (sign: string): string => `%${sign.charCodeAt(0).toString(16)}`;
