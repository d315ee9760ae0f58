import type { Bit } from './basics';

/**
 * What people write in a note. These fields have the same names in all requests and responses. None is optional: what
 * nobody has written is an empty text. With `?`, the compiler wouldn't name what lacks the field.
 */
export interface NoteValues {
  title: string;
  /** HTML. */
  content: string;
}

/** Returns what people have written in a note, without the other fields of its record. */
export const noteValues = <Row extends { readonly [Name in keyof NoteValues]?: unknown }>({
  title,
  content,
}: Row) => ({ title, content }) satisfies Record<keyof NoteValues, unknown> as Pick<Row, keyof NoteValues>;

/** A note in a list. */
export interface Note extends NoteValues {
  id: number;
  objid: number;
  objname: string;
  author: string;
  authorimage: string;
  date: string;
  edit: Bit;
  type?: 'blogging';
}
