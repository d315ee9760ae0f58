/**
 * Type of an id from a URL, which is text, or from any kind of record. Within one kind of record, all ids are numbers, or
 * all are texts.
 */
export type AnyId = number | string;

/**
 * Whether an id from a URL, a form or the settings, which may be text, is that of a record. Also use it if both ids may be
 * missing, since it then returns false. Ids of two records can simply be compared: see `inUsualForm`.
 */
export function sameId(one: number | string | undefined, other: number | string | undefined): boolean {
  return one !== undefined && String(one) === String(other);
}
