/**
 * Returns `undefined` for invalid JSON, since the message of a thrown error would print part of the text to the
 * console.
 */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
