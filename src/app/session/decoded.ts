/**
 * Decodes HTML entities: "R&#38;D" becomes "R&D". All other text stays as it is: a "<" is never parsed as markup, and
 * "Giorno&notte" has no entity, although HTML also knows some without ";".
 */
export const decoded = (text: string): string => text.replace(/&#?\w+;/g, entityNamed);

function entityNamed(entity: string): string {
  // Without `<body>`, HTML ignores a leading line break or space.
  const character = new DOMParser().parseFromString(`<body>${entity}`, 'text/html').body.textContent;
  // Of "&notte;", only "&not" would be decoded.
  return character.length > 2 ? entity : character;
}
