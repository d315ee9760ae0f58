import { Attribute, Extension, Mark, Node } from '@tiptap/core';
import { Paragraph } from '@tiptap/extension-paragraph';

/**
 * Presentational HTML attributes that existing texts may have. The editor keeps them, although no tool sets most of
 * them.
 */
const ATTRIBUTES =
  'align bgcolor border cellpadding cellspacing color dir face height lang size style title valign width';

/**
 * CSS equivalents of marks such as bold. They are removed from `style`, or the text would stay bold after the user
 * removes the mark.
 */
const STYLES_OF_MARKS: readonly [name: string, value: RegExp][] = [
  ['font-weight', /^(bold|bolder|[5-9]\d\d)$/],
  ['font-style', /^italic$/],
  ['text-decoration', /underline|line-through/],
  ['vertical-align', /^(sub|super)$/],
];

const MARKS = 'bold code italic link strike subscript superscript underline';

const PLAIN_BLOCKS = 'address, center, dd, div, dl, dt, figcaption, figure';
export const BLOCKS = `${PLAIN_BLOCKS}, blockquote, h1, h2, h3, h4, h5, h6, hr, ol, p, pre, table, ul`;

const style: Partial<Attribute> = { default: null, parseHTML: styleBeyondMarks };

/** The first attribute renders all of them. The editor would merge them one by one, which takes long. */
const attributes: Record<string, Partial<Attribute>> = Object.fromEntries(
  ATTRIBUTES.split(' ').map((name, index) => [
    name,
    {
      ...(name === 'style' ? style : { default: null, parseHTML: (element) => element.getAttribute(name) }),
      ...(index === 0 ? { renderHTML: pickLooks } : { rendered: false }),
    },
  ]),
);

function pickLooks(values: Record<string, unknown>): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(values).filter(([name, value]) => value !== null && name in attributes),
  );
}

const tag: Partial<Attribute> = { rendered: false, parseHTML: (element) => element.localName };

function styleBeyondMarks(element: HTMLElement): string | null {
  if (!element.hasAttribute('style')) {
    return null;
  }
  const { style } = element.cloneNode() as HTMLElement;
  const marks = STYLES_OF_MARKS.filter(([name, value]) => value.test(style.getPropertyValue(name)));
  marks.forEach(([name]) => style.removeProperty(name));
  return (marks.length > 0 ? style.cssText : element.getAttribute('style')) || null;
}

/** Lets blocks keep presentational attributes such as `align`, and marks such as links their `style`. */
export const BlockLooks = Extension.create({
  name: 'blockLooks',
  addGlobalAttributes: () => [
    {
      types: [
        'paragraph',
        'heading',
        'blockquote',
        'codeBlock',
        'bulletList',
        'orderedList',
        'listItem',
        'horizontalRule',
        // Needed for `<br style="clear: both">`, which ends the flow of text around a picture.
        'hardBreak',
        'image',
        'table',
        'tableRow',
        'tableCell',
        'tableHeader',
        'container',
      ],
      attributes,
    },
    // Keep the `style` of links and bold text: their colour is usually set on the same element, as in `<a style="color:
    // red">`.
    { types: MARKS.split(' '), attributes: { style } },
    { types: ['bulletList'], attributes: { type: { default: null } } },
  ],
});

/** Inline formatting without a mark of its own, such as colours, `<kbd>` or `<q>`. */
export const WordLooks = Mark.create({
  name: 'wordLooks',
  excludes: '',
  // Higher than the default of 100, so that marks such as bold are rendered inside of this mark.
  priority: 500,
  addAttributes: () => ({ ...attributes, tag: { ...tag, default: 'span' } }),
  parseHTML: () => [
    { tag: 'abbr, big, cite, dfn, font, ins, kbd, mark, q, samp, small, tt, var' },
    // Ignore a `<span>` that only makes text bold or italic: it is parsed as the mark for bold or italic text.
    { tag: 'span', getAttrs: (span) => (hasLooks(span) ? null : false) },
    // Remove the bold mark from text of normal weight within bold text.
    {
      style: 'font-weight',
      getAttrs: (weight) => (/^(normal|lighter|[1-4]00)$/.test(weight) ? null : false),
      clearMark: ({ type }) => type.name === 'bold',
    },
  ],
  renderHTML: ({ mark, HTMLAttributes }) => [mark.attrs['tag'], HTMLAttributes, 0],
});

function hasLooks(element: HTMLElement): boolean {
  return ATTRIBUTES.split(' ').some((name) =>
    name === 'style' ? styleBeyondMarks(element) : element.hasAttribute(name),
  );
}

/**
 * A `<pre>` that contains formatted text or links. The editor reads it as a text block, since a code block can only
 * contain plain text.
 */
export const FORMATTED_PRE = 'pre:not([class], :has(code)):has(:not(br))';

const holdsBlocks = (element: HTMLElement): boolean => element.querySelector(BLOCKS) !== null;

/** A block that directly contains text, with any tag such as `<p>`, `<address>` or `<dt>`. */
export const TextBlock = Paragraph.extend({
  addAttributes: () => ({ tag: { ...tag, default: 'p' } }),
  parseHTML: () => [
    { tag: 'p' },
    { tag: FORMATTED_PRE, preserveWhitespace: true },
    { tag: PLAIN_BLOCKS, getAttrs: (block) => (holdsBlocks(block) ? false : null) },
  ],
  renderHTML: ({ node, HTMLAttributes }) => [node.attrs['tag'], HTMLAttributes, 0],
});

/** A block that contains other blocks, such as `<div>` or `<dl>`. */
export const Container = Node.create({
  name: 'container',
  group: 'block',
  content: 'block+',
  addAttributes: () => ({ tag: { ...tag, default: 'div' } }),
  parseHTML: () => [{ tag: PLAIN_BLOCKS, getAttrs: (block) => (holdsBlocks(block) ? null : false) }],
  renderHTML: ({ node, HTMLAttributes }) => [node.attrs['tag'], HTMLAttributes, 0],
});
