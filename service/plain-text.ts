const entities: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'", nbsp: ' ' };

/** The words of a formatted text. What only colours or weighs them parts no word. */
export const plainText = (markup: string): string =>
  markup
    .replace(/<\/?(a|b|em|i|mark|s|span|strong|sub|sup|u)\b[^>]*>/gi, '')
    .replace(/<[^>]*>/g, ' ')
    .replace(/&([a-z]+|#\d+);/g, (sign, name) => entities[name] ?? sign)
    .replace(/\s+/g, ' ');
