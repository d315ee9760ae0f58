import { DOMParser as DocumentParser, DOMSerializer, Node, Schema } from '@tiptap/pm/model';

import { frameByFrame } from '../../core/frame-by-frame';
import { cleanBody } from '../text/clean-markup';
import { endsBlock, wrapLooseText } from './lines';
import { perNode } from './per-node';
import { FORMATTED_PRE } from './schema/looks';

/** Cleans HTML and parses it into a document of the editor. */
export function readMarkup(markup: string, schema: Schema): Node {
  const body = cleanBody(markup, { addresses: true });
  for (const anchor of body.querySelectorAll<HTMLAnchorElement>('a[name]')) {
    separateAnchor(anchor);
  }
  wrapLooseText(body);
  for (const lineBreak of body.querySelectorAll('br')) {
    if (lineBreak.closest('pre') && !lineBreak.closest(FORMATTED_PRE)) {
      lineBreak.replaceWith('\n');
    } else if (endsBlock(lineBreak)) {
      lineBreak.remove();
    }
  }
  for (const table of body.querySelectorAll('table')) {
    spreadWidths(table);
    fillRows(table);
  }
  return DocumentParser.fromSchema(schema).parse(body);
}

/** Returns the HTML of a document, or `''` if it is blank. Pictures, tables and horizontal lines count as content. */
export const writeMarkup = perNode((text): string => {
  if (isBlank(text)) {
    return '';
  }
  const blocks = [...text.children];
  const last = blocks.at(-1)!;
  if (blocks.length > 1 && last.isTextblock && last.eq(last.type.create())) {
    // Leave out the empty paragraph at the end. The editor adds it to let users write below a table, for example.
    blocks.pop();
  }
  return blocks.map((block) => writeBlock(block)).join('');
});

/** Adds line breaks between blocks, for users who edit the HTML source. */
export function inLines(markup: string): string {
  return markup.replace(/(<\/(?:blockquote|h\d|li|ol|p|pre|table|tr|ul)>)(?=<)/g, '$1\n');
}

/**
 * Prepares `writeMarkup` for a long text, a few blocks at a time. Otherwise, the first keystroke would have to wait for
 * all of them.
 */
export const writeAhead = (text: Node): Promise<void> =>
  frameByFrame(text.children, 100, (blocks) => blocks.forEach((block) => writeBlock(block)));

/** The document in which blocks are written. A new one for each block would take most of the time. */
const draft = parseHtml('');

const writeBlock = perNode((block) => {
  const document = draft.ownerDocument;
  draft.replaceChildren(DOMSerializer.fromSchema(block.type.schema).serializeNode(block, { document }));
  for (const lineBreak of draft.querySelectorAll('br')) {
    if (endsBlock(lineBreak)) {
      lineBreak.after(document.createElement('br'));
    }
  }
  for (const line of draft.querySelectorAll(LINES)) {
    if (!line.hasChildNodes()) {
      line.append(document.createElement('br'));
    }
  }
  draft.querySelectorAll(':is(li, td, th) > :is(div, p):first-child').forEach(unwrap);
  keepSpaces(draft);
  return draft.innerHTML;
});

const LINES = 'address, center, dd, div, dt, figcaption, h1, h2, h3, h4, h5, h6, li, p, td, th';

/** Parses HTML into a separate document, in which no scripts run and no pictures are loaded. */
export function parseHtml(markup: string): HTMLElement {
  return new DOMParser().parseFromString(markup, 'text/html').body;
}

function isBlank(node: Node): boolean {
  const { children, isLeaf, isText, type } = node;
  return isText
    ? !/\S/.test(node.text!)
    : type.name !== 'table' && (!isLeaf || type.name === 'hardBreak') && children.every(isBlank);
}

/** Separates a named anchor from its text: in the editor, an anchor is an empty element that marks a position. */
function separateAnchor(anchor: HTMLAnchorElement): void {
  if (anchor.hasAttribute('href')) {
    const target = anchor.ownerDocument.createElement('a');
    target.name = anchor.name;
    anchor.removeAttribute('name');
    anchor.before(target);
  } else {
    anchor.after(...anchor.childNodes);
  }
}

/** Copies column widths from `<col>` elements to the cells, since the editor keeps no `<col>`. */
function spreadWidths(table: HTMLTableElement): void {
  const columns = [...table.querySelectorAll<HTMLTableColElement>(':scope > colgroup > col')];
  const count = columns.reduce((total, { span }) => total + span, 0);
  // Use the first row without merged cells: only such a row has exactly one cell for each column.
  const cells = [...table.rows].map((row) => [...row.cells]).find(({ length }) => length === count) ?? [];
  for (const column of columns) {
    const width = column.style.width || column.getAttribute('width');
    for (const cell of cells.splice(0, column.span)) {
      if (width && !cell.style.width) {
        cell.style.width = /^\d+$/.test(width) ? `${width}px` : width;
      }
    }
  }
}

/** Adds missing cells at the end of a short first row. The editor would add them at its start and shift the content. */
function fillRows({ rows }: HTMLTableElement): void {
  const widthOf = ({ cells }: HTMLTableRowElement) =>
    [...cells].reduce((width, { colSpan }) => width + colSpan, 0);
  const first = rows[0];
  for (
    let missing = first ? Math.max(...[...rows].map(widthOf)) - widthOf(first) : 0;
    missing > 0;
    missing--
  ) {
    first.insertCell();
  }
}

/**
 * Unwraps a plain paragraph at the start of a list item or cell, where it would only add margins. It is kept if another
 * paragraph follows.
 */
function unwrap(paragraph: Element): void {
  const { attributes, nextElementSibling } = paragraph;
  if (attributes.length === 0 && nextElementSibling?.localName !== 'p') {
    paragraph.replaceWith(...paragraph.childNodes);
  }
}

/** Replaces all but the last of several consecutive spaces by non-breaking ones, since browsers collapse spaces. */
function keepSpaces(page: HTMLElement): void {
  const texts = page.ownerDocument.createTreeWalker(page, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    if (!text.parentElement!.closest('pre')) {
      text.data = text.data.replace(/ (?= )/g, '\u00a0');
    }
  }
}
