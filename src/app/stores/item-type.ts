import type { Attachment } from '../../contract/attachments';
import { families } from '../../contract/families';

type Type = Attachment['type'];

const usualTypes = { blogging: 'blogging', files: 'internal', media: 'image' } as const satisfies Record<
  string,
  Type
>;

/** The apps that list notes, documents, and pictures and videos. */
export type ContentApp = keyof typeof usualTypes;

/**
 * Adds the type of an item that an app lists. The app tells what it is, even if the service sends no type or one that this
 * client doesn't know: everything in Notes is a note.
 */
export const withType = <Item extends { type?: Type }>(
  app: ContentApp,
  item: Item,
): Item & { type: Type } => ({
  ...item,
  type: item.type && families[item.type] === app ? item.type : usualTypes[app],
});
