/** Rounds an amount in cents, without floating-point errors: 2.385 * 100 is 238.49999999999997, but has to become 239. */
export const wholeCents = (cents: number): number => Math.round(Number(cents.toFixed(6)));
