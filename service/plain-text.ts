const entities: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'", nbsp: ' ' };

/**
 * Text of formatted content. Inline tags such as `<b>` are removed without a space, since they may stand inside a word.
 */
export const plainText = (markup: string): string =>
  markup
    .replace(/<\/?(a|b|em|i|mark|s|span|strong|sub|sup|u)\b[^>]*>/gi, '')
    .replace(/<[^>]*>/g, ' ')
    .replace(/&([a-z]+|#\d+);/g, (sign, name) => entities[name] ?? sign)
    .replace(/\s+/g, ' ');

/** Escapes text for use in HTML. */
export const withReferences = (text: string): string =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/**
 * Escapes text for HTML and makes its web addresses clickable. Punctuation after an address is not part of the link.
 */
export const withLinks = (text: string): string =>
  text
    .split(/((?:https?:\/\/|\bwww\.)[^\s<>"]*[^\s<>".,;:!?)])/)
    .map(withReferences)
    .map((part, index) => (index % 2 ? `<a href="${part.replace(/^www/, 'https://www')}">${part}</a>` : part))
    .join('');
