import { isRecord } from './usual-form';
import type { Defaults } from './with-defaults';

/**
 * Reads a JSON value from the browser's storage. Returns undefined if it is missing, damaged or unlike `sample`: a
 * former version of the client may have stored something else under the same key.
 */
export function readStored<Value>(
  key: string,
  sample: Defaults<NoInfer<Value>>,
  storage = localStorage,
): Value | undefined {
  try {
    // Former releases called the values of a form `words`. A message whose response they have lost would be sent twice if
    // its values weren't found.
    const text = storage.getItem(key)?.replaceAll('"words":', '"values":') ?? '';
    const value: unknown = JSON.parse(text);
    return isLike(value, sample) ? (value as Value) : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Whether a value has the type of `sample`, and at least the same fields. All items of a list have to be like the first
 * one of `sample`.
 */
export function isLike(value: unknown, sample: unknown): boolean {
  if (Array.isArray(sample)) {
    return Array.isArray(value) && (sample.length === 0 || value.every((one) => isLike(one, sample[0])));
  }
  if (typeof sample !== 'object' || sample === null) {
    return typeof value === typeof sample;
  }
  return isRecord(value) && Object.entries(sample).every(([name, part]) => isLike(value[name], part));
}
