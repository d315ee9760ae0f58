/** Computes a value on first use and caches it for good. Only for values that a reset would not change. */
export function once<Value extends object>(workOut: () => Value): () => Value {
  let known: Value | undefined;
  return () => (known ??= workOut());
}
