/**
 * Returns the first characters of HTML. A tag counts as one character, since the tag of a pasted picture contains the
 * whole picture.
 */
export function beginningOf(markup: string, length: number): string {
  return new RegExp(`^(?:<[^<>]*>|.){0,${length}}`, 'su').exec(markup)![0];
}
