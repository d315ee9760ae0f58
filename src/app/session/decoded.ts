/**
 * Decodes HTML entities: "R&#38;D" becomes "R&D". All other text stays as it is: a "<" is never parsed as markup, and
 * "Giorno&notte" has no entity, although HTML also knows some without ";".
 */
export const decoded = (text: string): string => text.replace(/&#?\w+;/g, entityNamed);

function entityNamed(entity: string): string {
  // Without `<body>`, a browser drops an entity that stands for a space or a line break.
  const character = new DOMParser().parseFromString(`<body>${entity}`, 'text/html').body.textContent;
  // An entity stands for one or two characters. A longer result means that it only begins like one: "&notte;" like "&not".
  return character.length > 2 ? entity : character;
}
