/** "R&#38;D" is "R&D". A "<" stays one, so that no markup ever comes of it. */
export function decoded(text: string): string {
  const inBody = `<body>${text.replaceAll('<', '&lt;')}`;
  return new DOMParser().parseFromString(inBody, 'text/html').body.textContent;
}
