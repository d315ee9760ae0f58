/** Worked out when first asked for, and never again: a reset brings back the very same. */
export function once<Value extends object>(workOut: () => Value): () => Value {
  let known: Value | undefined;
  return () => (known ??= workOut());
}
