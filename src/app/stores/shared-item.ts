import type { Attachment } from '../../contract/attachments';
import { families } from '../../contract/families';

type Type = Attachment['type'];

/** For each app, the type of items for which the service sends none, or one that this client doesn't know. */
const usualTypes = { blogging: 'blogging', files: 'internal', media: 'image' } as const satisfies Record<
  string,
  Type
>;

/** The apps that list notes, documents, and pictures and videos. */
export type ContentApp = keyof typeof usualTypes;

/** Whether items of this type have the field `filename`, which documents and links have. */
export const hasFilename = (type: Type): boolean => families[type] === 'files' && type !== 'power-bi';

/**
 * Completes an item by what the `app` that lists it tells: everything in Notes is a note. The title of a document is left
 * empty if it only repeats the file name, so that it doesn't keep the old name when the user renames the file.
 */
export function sharedItem<Item extends { type?: Type; title: string; filename?: string }>(
  item: Item,
  app?: ContentApp,
): Item & { type: Type } {
  const type = app && families[item.type!] !== app ? usualTypes[app] : item.type!;
  const isNamedTwice = hasFilename(type) && item.title === item.filename;
  return { ...item, type, ...(isNamedTwice && { title: '' }) };
}
