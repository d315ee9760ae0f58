import { derived } from '../../data/derived';
import { messageWith } from '../messages/reading';
import { ItemContent, StoredItem, items } from './data';

/** Finds the picture, film or document that belongs to a URL path. URLs of uploaded files work without a session. */
export const openItem = (address: string): StoredItem | undefined =>
  items.all.find(
    (item) => ('preview' in item ? item.preview : 'address' in item && item.address) === address,
  );

/** Bytes of all uploaded files, by id of the box that they were shared in. */
export const uploadedBytes = derived([items], () => {
  const bytes = new Map<number, number>();
  for (const item of items.all) {
    const { boxId } = messageWith(item.messageId)!;
    bytes.set(boxId, (bytes.get(boxId) ?? 0) + bytesOf(filesOf(item)));
  }
  return bytes;
});

export const bytesOf = (files: readonly { upload?: File }[]): number =>
  files.reduce((total, { upload }) => total + (upload?.size ?? 0), 0);

/** Uploaded files of an item: a task can have several, and homework includes those of its answers. */
export const filesOf = (item: ItemContent): readonly { upload?: File }[] =>
  item.type === 'task' ? [...item.files, ...(item.homework?.answers ?? [])] : [item];
