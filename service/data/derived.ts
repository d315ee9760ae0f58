import { data } from './current';

/**
 * Worked out when first asked for, and anew after a change. The lists and their rows are read-only: whoever
 * changes something puts a new list in the place of the old one, and that is what tells the change.
 */
export function derived<Value>(workOut: () => Value): () => Value {
  let known: { boxes: unknown; groups: unknown; items: unknown; value: Value } | undefined;
  return () => {
    const { boxes, groups, items } = data;
    if (known?.boxes !== boxes || known.groups !== groups || known.items !== items) {
      known = { boxes, groups, items, value: workOut() };
    }
    return known.value;
  };
}
