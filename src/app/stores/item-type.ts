import type { Attachment } from '../../contract/attachments';
import { families } from '../../contract/families';

type Type = Attachment['type'];

const usualTypes = { blogging: 'blogging', files: 'internal', media: 'image' } as const satisfies Record<
  string,
  Type
>;

/** The families of notes, of documents, and of pictures and videos. */
export type ContentFamily = keyof typeof usualTypes;

/**
 * Adds the type of an item that comes from the list of a `family`. The list tells what it is, even if the service sends no
 * type or one that this client doesn't know: everything in Notes is a note.
 */
export const withType = <Item extends { type?: Type }>(
  family: ContentFamily,
  item: Item,
): Item & { type: Type } => ({
  ...item,
  type: item.type && families[item.type] === family ? item.type : usualTypes[family],
});
