/** Nothing when the text is no JSON: an error would carry its beginning into the printed output. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
