import { derived } from '../../data/derived';
import { messageWith } from '../messages/reading';
import { ItemContent, StoredItem, items } from './data';

/** A picture, a film or a document by its address that opens without a session. */
export const openItem = (address: string): StoredItem | undefined =>
  items.all.find(
    (item) => ('preview' in item ? item.preview : 'address' in item && item.address) === address,
  );

/** How many bytes people have uploaded, by the box that they shared them in. */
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

/** What was uploaded for it: a task has files of its own, and a homework those of its answers. */
export const filesOf = (item: ItemContent): readonly { upload?: File }[] =>
  item.type === 'task' ? [...item.files, ...(item.homework?.answers ?? [])] : [item];
