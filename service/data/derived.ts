import type { Rows } from './rows';

/** Computes a value on first use, and again on the next use after one of the `sources` has changed. */
export function derived<Value>(
  sources: readonly Pick<Rows<object>, 'all'>[],
  workOut: () => Value,
): () => Value {
  let known: { from: (readonly object[])[]; value: Value } | undefined;
  return () => {
    if (!known?.from.every((list, index) => list === sources[index].all)) {
      known = { from: sources.map(({ all }) => all), value: workOut() };
    }
    return known.value;
  };
}
