import type { Attachment } from '../../../contract/attachments';
import { families } from '../../../contract/families';
import type { TextKey } from '../../startup/translations';
import type { ContentFamily } from '../../stores/item-type';

interface ItemKind {
  /** Endpoint of the service for all requests about items of this kind. */
  address: string;
  /** Name of the service's action that deletes items of this kind. */
  deletion: string;
  deleteKey: TextKey;
}

export const itemKinds: Readonly<Record<ContentFamily, ItemKind>> = {
  media: { address: 'media/update', deletion: 'delete-mda', deleteKey: 'PHRASE.LABEL_1090' },
  files: { address: 'doc/updateDoc', deletion: 'delete-file', deleteKey: 'PHRASE.LABEL_1086' },
  blogging: { address: 'blog/updateBlog', deletion: 'delete-blg', deleteKey: 'PHRASE.LABEL_1086' },
};

/** Returns the family of an item that isn't an event or a task. Those have their own dialogs and requests. */
export const familyOf = (type: Attachment['type']): ContentFamily => families[type] as ContentFamily;

/** Returns how items of a type are changed and deleted. Not for events and tasks. */
export const kindOf = (type: Attachment['type']): ItemKind => itemKinds[familyOf(type)];

/**
 * Whether the client can change items of this type. Types added by newer versions of the service can only be viewed.
 */
export const isKnown = ({ type }: { type: string }): boolean => type in families;

/** Whether items of this type have the field `filename`, which documents and links have. */
export const hasFilename = (type: Attachment['type']): boolean =>
  families[type] === 'files' && type !== 'power-bi';
