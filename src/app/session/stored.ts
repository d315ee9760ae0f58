/** Reads a JSON value from the browser's storage. Returns undefined if it is missing or invalid. */
export function readStored<Value>(key: string, storage = localStorage): Value | undefined {
  try {
    return JSON.parse(storage.getItem(key) ?? '') as Value;
  } catch {
    return undefined;
  }
}
