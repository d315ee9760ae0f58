const resets: (() => void)[] = [];

/**
 * State that lasts until the service is reset. It is created on first use, so that the service starts quickly. `first`
 * must read seed data only, because other state may have changed by then.
 */
export function kept<Value extends object>(first: () => Value): () => Value {
  let state: Value | undefined;
  resets.push(() => (state = undefined));
  return () => (state ??= first());
}

export function resetData(): void {
  resets.forEach((reset) => reset());
}

/** The last id that was assigned. Starts above the ids of all seed data. */
const ids = kept(() => ({ last: 200_000 }));

export const newId = (): number => (ids().last += 1);
