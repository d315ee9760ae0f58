/**
 * Returns the URL of a link that a user entered, or `undefined` if `text` isn't an `http` or `https` URL. Other
 * protocols, such as `javascript:`, could run code.
 */
export function webAddress(text: string): string | undefined {
  const address = parseAddress(text);
  return address && ['http:', 'https:'].includes(address.protocol) ? address.href : undefined;
}

/** Returns `undefined` if `text` isn't a complete URL. */
export function parseAddress(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}
