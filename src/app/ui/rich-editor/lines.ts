import { BLOCKS } from './schema/looks';

const HOLDERS = 'blockquote, center, dd, div, figure, li, td, th';

/** Wraps text between blocks in a `<div>`. The editor would wrap it in a paragraph, which has margins. */
export function wrapLooseText(page: HTMLElement): void {
  for (const holder of [page, ...page.querySelectorAll(HOLDERS)]) {
    if ([...holder.children].some(isBlock)) {
      let line: Element | undefined;
      for (const node of [...holder.childNodes]) {
        if (isBlock(node)) {
          line = undefined;
        } else if (line || !isBlank(node)) {
          line ??= holder.insertBefore(page.ownerDocument.createElement('div'), node);
          line.append(node);
        }
      }
    }
  }
}

/** Whether only white space follows the node in its block. A line break at such a place does not start a new line. */
export function endsBlock(node: ChildNode): boolean {
  let next = node.nextSibling;
  while (next && isBlank(next)) {
    next = next.nextSibling;
  }
  const parent = node.parentElement!;
  return !next && (parent.matches(`${BLOCKS}, body, li, td, th`) || endsBlock(parent));
}

const isBlock = (node: Node): boolean =>
  node instanceof Element && (node.matches(BLOCKS) || node.querySelector(BLOCKS) !== null);

const isBlank = (node: Node): boolean => node instanceof Text && /^[ \t\r\n]*$/.test(node.data);
