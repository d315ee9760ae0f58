const entities: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'", nbsp: ' ' };

/** The words of a formatted text. What only colours or weighs them parts no word. */
export const plainText = (markup: string): string =>
  markup
    .replace(/<\/?(a|b|em|i|mark|s|span|strong|sub|sup|u)\b[^>]*>/gi, '')
    .replace(/<[^>]*>/g, ' ')
    .replace(/&([a-z]+|#\d+);/g, (sign, name) => entities[name] ?? sign)
    .replace(/\s+/g, ' ');

/** A text as markup that shows the very same text. */
export const withReferences = (text: string): string =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/** The same, with its web addresses to click on. The full stop after one belongs to the sentence. */
export const withLinks = (text: string): string =>
  text
    .split(/((?:https?:\/\/|\bwww\.)[^\s<>"]*[^\s<>".,;:!?)])/)
    .map(withReferences)
    .map((part, index) => (index % 2 ? `<a href="${part.replace(/^www/, 'https://www')}">${part}</a>` : part))
    .join('');
