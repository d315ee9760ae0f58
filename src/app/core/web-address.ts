/**
 * Returns the URL of a link that a user entered, or `undefined` if `text` isn't an `http` or `https` URL. Other
 * protocols, such as `javascript:`, could run code.
 */
export const webAddress = (text: string): string | undefined => addressWith(['http:', 'https:'], text);

/** Does the same for links in formatted text, which may also lead to an e-mail address or a phone number. */
export const contactAddress = (text: string): string | undefined =>
  addressWith(['http:', 'https:', 'mailto:', 'tel:'], text);

function addressWith(protocols: readonly string[], text: string): string | undefined {
  const address = parseAddress(text);
  return address && protocols.includes(address.protocol) ? address.href : undefined;
}

/** Returns `undefined` if `text` isn't a complete URL. */
export function parseAddress(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}
