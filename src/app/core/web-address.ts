/**
 * Returns the URL of a link that a user entered, or `undefined` if `text` isn't an `http` or `https` URL. Other
 * protocols, such as `javascript:`, could run code.
 */
export function webAddress(text: string): string | undefined {
  const address = URL.canParse(text) ? new URL(text) : undefined;
  return address && ['http:', 'https:'].includes(address.protocol) ? address.href : undefined;
}
