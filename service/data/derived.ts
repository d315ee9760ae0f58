import type { Rows } from './rows';

/** Worked out of these lists when first asked for, and anew after a change to one of them. */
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
