/** Compares two ids as text, since the service sends them as numbers while a URL contains text. */
export function sameId(one: number | string | undefined, other: number | string | undefined): boolean {
  return one !== undefined && String(one) === String(other);
}
