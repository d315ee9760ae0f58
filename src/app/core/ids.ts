/** Ids come as numbers from the service and as texts from an address; the same number is the same id. */
export function sameId(one: number | string | undefined, other: number | string | undefined): boolean {
  return one !== undefined && String(one) === String(other);
}
