import type { Attachment } from '../../../contract/attachments';
import { Family, families } from '../../../contract/families';
import type { TextKey } from '../../startup/translations';

/** Notes, documents and everything else that people share are kept at addresses of their own. */
export type ContentAddress = 'blog/updateBlog' | 'doc/updateDoc' | 'media/update';

interface ItemKind {
  address: ContentAddress;
  /** What the service calls deleting it. */
  deletion: string;
  deleteKey: TextKey;
}

const kinds: Partial<Record<Family, ItemKind>> = {
  media: { address: 'media/update', deletion: 'delete-mda', deleteKey: 'PHRASE.LABEL_1090' },
  files: { address: 'doc/updateDoc', deletion: 'delete-file', deleteKey: 'PHRASE.LABEL_1086' },
  blogging: { address: 'blog/updateBlog', deletion: 'delete-blg', deleteKey: 'PHRASE.LABEL_1086' },
};

/** Dates and tasks have dialogs of their own. */
export const kindOf = (type: Attachment['type']): ItemKind => kinds[families[type]]!;

/** Kinds that are new to this client can be looked at, but it doesn't know how to change them. */
export const isKnown = ({ type }: { type: string }): boolean => type in families;

/** A report has nothing but its title. */
export const hasFilename = (type: Attachment['type']): boolean =>
  families[type] === 'files' && type !== 'power-bi';
