/**
 * Returns a text that a user wrote as the URL of a link, or `undefined` unless it is an `http` or `https` URL. Others,
 * such as `javascript:`, could run code.
 */
export function webAddress(text: string): string | undefined {
  const address = URL.canParse(text) ? new URL(text) : undefined;
  return address && ['http:', 'https:'].includes(address.protocol) ? address.href : undefined;
}
