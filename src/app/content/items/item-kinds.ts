import type { Attachment } from '../../../contract/attachments';
import { Family, families } from '../../../contract/families';
import type { TextKey } from '../../startup/translations';
import type { ContentApp } from '../../stores/item-type';

/** Endpoints of the service for notes, for documents, and for pictures and videos. */
export type ContentAddress = 'blog/updateBlog' | 'doc/updateDoc' | 'media/update';

interface ItemKind {
  address: ContentAddress;
  /** Name of the service's action that deletes items of this kind. */
  deletion: string;
  deleteKey: TextKey;
}

const kinds: Partial<Record<Family, ItemKind>> = {
  media: { address: 'media/update', deletion: 'delete-mda', deleteKey: 'PHRASE.LABEL_1090' },
  files: { address: 'doc/updateDoc', deletion: 'delete-file', deleteKey: 'PHRASE.LABEL_1086' },
  blogging: { address: 'blog/updateBlog', deletion: 'delete-blg', deleteKey: 'PHRASE.LABEL_1086' },
};

/** The app that lists the items of an endpoint. */
export const appAt: Readonly<Record<ContentAddress, ContentApp>> = {
  'blog/updateBlog': 'blogging',
  'doc/updateDoc': 'files',
  'media/update': 'media',
};

/** Returns how items of a type are changed and deleted. Not for events and tasks, which have their own dialogs. */
export const kindOf = (type: Attachment['type']): ItemKind => kinds[families[type]]!;

/**
 * Whether the client can change items of this type. Types added by newer versions of the service can only be viewed.
 */
export const isKnown = ({ type }: { type: string }): boolean => type in families;

/** Whether items of this type have the field `filename`, which documents and links have. */
export const hasFilename = (type: Attachment['type']): boolean =>
  families[type] === 'files' && type !== 'power-bi';
