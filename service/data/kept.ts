const forget: (() => void)[] = [];

/**
 * What a subject keeps, until a reset. It is made when somebody first asks for it, so that a start takes no longer
 * however many subjects there are. Other data may have changed by then: `first` reads nothing but first data.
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
