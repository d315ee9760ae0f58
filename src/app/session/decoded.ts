/** Decodes HTML entities: "R&#38;D" becomes "R&D". A "<" remains text and is never parsed as markup. */
export function decoded(text: string): string {
  if (!text.includes('&')) {
    return text;
  }
  const inBody = `<body>${text.replaceAll('<', '&lt;')}`;
  return new DOMParser().parseFromString(inBody, 'text/html').body.textContent;
}
