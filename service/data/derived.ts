import { data } from './current';
import type { Data } from './model';

/** The lists whose rows are read-only. */
type Source = 'boxes' | 'groups' | 'messages' | 'items';

/**
 * Worked out of these lists when first asked for, and anew after a change to one of them. Whoever changes
 * something puts a new list in the place of the old one, and that is what tells the change.
 */
export function derived<Value>(sources: readonly Source[], workOut: () => Value): () => Value {
  let known: { from: Data[Source][]; value: Value } | undefined;
  return () => {
    if (!known?.from.every((list, index) => list === data[sources[index]])) {
      known = { from: sources.map((source) => data[source]), value: workOut() };
    }
    return known.value;
  };
}
