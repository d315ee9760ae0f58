/** What somebody wrote, as the address of a link; nothing unless it leads to a page of the web. */
export function webAddress(text: string): string | undefined {
  const address = URL.canParse(text) ? new URL(text) : undefined;
  return address && ['http:', 'https:'].includes(address.protocol) ? address.href : undefined;
}
