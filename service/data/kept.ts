const forget: (() => void)[] = [];

/**
 * What a subject keeps besides its rows. It is made when somebody first asks for it, and anew after a reset, so that
 * a start takes no longer however many subjects there are. Whatever makes it reads first data only: what is kept
 * elsewhere may have changed by then.
 */
export function kept<Value extends object>(first: () => Value): () => Value {
  let present: Value | undefined;
  forget.push(() => (present = undefined));
  return () => (present ??= first());
}

export function resetData(): void {
  forget.forEach((one) => one());
}

/** Above the ids of all first data. */
const ids = kept(() => ({ last: 200_000 }));

export const newId = (): number => (ids().last += 1);
