/**
 * Converts list items from a word processor into HTML lists. They are copied as paragraphs that begin with the bullet
 * or number as text.
 */
export function listTypedLines(page: HTMLElement): void {
  /** Lists that contain the previous line, by their level. */
  let lists: (HTMLElement | undefined)[] = [];
  for (const line of page.querySelectorAll('p[style*="mso-list"]')) {
    const level = Number(/mso-list:[^;]*\blevel(\d)/.exec(line.getAttribute('style')!)?.[1]);
    const sign = line.querySelector('span[style*="mso-list"]');
    if (!level || !sign) {
      continue;
    }
    if (line.previousElementSibling !== lists.find(Boolean)) {
      lists = [];
    }
    lists = lists.slice(0, level + 1);
    const [, number] = /^\(?(\w+)[.)]/.exec(sign.textContent.trim()) ?? [];
    let list = lists[level];
    if (list?.localName !== (number ? 'ol' : 'ul')) {
      list = page.ownerDocument.createElement(number ? 'ol' : 'ul');
      if (Number(number) > 1) {
        list.setAttribute('start', number);
      }
      const outer = lists.slice(0, level).filter(Boolean).at(-1)?.lastElementChild;
      if (outer) {
        outer.append(list);
      } else {
        line.before(list);
      }
      lists[level] = list;
    }
    sign.remove();
    const item = page.ownerDocument.createElement('li');
    item.append(...line.childNodes);
    list.append(item);
    line.remove();
  }
}
