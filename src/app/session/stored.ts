/** A record that this browser keeps as JSON. One that cannot be read counts as none. */
export function readStored<Value>(key: string, storage = localStorage): Value | undefined {
  try {
    return JSON.parse(storage.getItem(key) ?? '') as Value;
  } catch {
    return undefined;
  }
}
