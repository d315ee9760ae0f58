const resets: (() => void)[] = [];

/**
 * State of a subject that lasts until a reset. It is created on first use, which keeps the start of the service fast.
 * `first` must read first data only, because other state may have changed by then.
 */
export function kept<Value extends object>(first: () => Value): () => Value {
  let present: Value | undefined;
  resets.push(() => (present = undefined));
  return () => (present ??= first());
}

export function resetData(): void {
  resets.forEach((one) => one());
}

/** The last id that was given. Starts above the ids of all first data. */
const ids = kept(() => ({ last: 200_000 }));

export const newId = (): number => (ids().last += 1);
