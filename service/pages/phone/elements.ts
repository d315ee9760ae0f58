export const element = <Kind extends HTMLElement>(id: string): Kind => document.getElementById(id) as Kind;

/** Adds an item at the top of a list. */
export function listItem(list: string, ...content: Node[]): HTMLLIElement {
  const item = document.createElement('li');
  item.append(...content);
  element(list).prepend(item);
  return item;
}

export function textElement<Name extends keyof HTMLElementTagNameMap>(
  name: Name,
  text: string,
): HTMLElementTagNameMap[Name] {
  return Object.assign(document.createElement(name), { textContent: text });
}
