import { Attribute, Extension, Mark, Node } from '@tiptap/core';
import { Paragraph } from '@tiptap/extension-paragraph';

/** What gives a text its looks beyond all tools. It stays with whatever it belongs to. */
const ATTRIBUTES =
  'align bgcolor border cellpadding cellspacing color dir face height lang size style title valign width';

/** Styles that say the same as a mark, which has to go for good when the user takes it off. */
const STYLES_OF_MARKS: readonly [name: string, value: RegExp][] = [
  ['font-weight', /^(bold|bolder|[5-9]\d\d)$/],
  ['font-style', /^italic$/],
  ['text-decoration', /underline|line-through/],
  ['vertical-align', /^(sub|super)$/],
];

const MARKS = 'bold code italic link strike subscript superscript underline';

const PLAIN_BLOCKS = 'address, center, dd, div, dl, dt, figcaption, figure';
export const BLOCKS = `${PLAIN_BLOCKS}, blockquote, h1, h2, h3, h4, h5, h6, hr, ol, p, pre, table, ul`;

const attributes: Record<string, Partial<Attribute>> = Object.fromEntries(
  ATTRIBUTES.split(' ').map((name) => [
    name,
    {
      default: null,
      parseHTML: (element) => (name === 'style' ? styleBeyondMarks(element) : element.getAttribute(name)),
    },
  ]),
);

const tag: Partial<Attribute> = { rendered: false, parseHTML: (element) => element.localName };

function styleBeyondMarks(element: HTMLElement): string | null {
  const { style } = element.cloneNode() as HTMLElement;
  const marks = STYLES_OF_MARKS.filter(([name, value]) => value.test(style.getPropertyValue(name)));
  marks.forEach(([name]) => style.removeProperty(name));
  return (marks.length > 0 ? style.cssText : element.getAttribute('style')) || null;
}

/** The attributes of all blocks, and of the marks that the tools give. */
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
        // It may end what flows around a picture.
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
    // Coloured links and bold words are seldom written as two elements.
    { types: MARKS.split(' '), attributes: { style: attributes['style'] } },
    { types: ['bulletList'], attributes: { type: { default: null } } },
  ],
});

/** Coloured words, keys, quotes: whatever lies around words and is no mark of its own. */
export const WordLooks = Mark.create({
  name: 'wordLooks',
  excludes: '',
  // Around what the tools give to single words of it.
  priority: 500,
  addAttributes: () => ({ ...attributes, tag: { ...tag, default: 'span' } }),
  parseHTML: () => [
    { tag: 'abbr, big, cite, dfn, font, ins, kbd, mark, q, samp, small, tt, var' },
    // One that only makes its words bold is a mark already.
    { tag: 'span', getAttrs: (span) => (hasLooks(span) ? null : false) },
    // Plain words in a bold line.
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

/** Bold words or links in it tell that it is no code, of which there are only letters. */
export const FORMATTED_PRE = 'pre:not([class], :has(code)):has(:not(br))';

const holdsBlocks = (element: HTMLElement): boolean => element.querySelector(BLOCKS) !== null;

/** A block of words, whatever its tag. */
export const TextBlock = Paragraph.extend({
  addAttributes: () => ({ tag: { ...tag, default: 'p' } }),
  parseHTML: () => [
    { tag: 'p' },
    { tag: FORMATTED_PRE, preserveWhitespace: true },
    { tag: PLAIN_BLOCKS, getAttrs: (block) => (holdsBlocks(block) ? false : null) },
  ],
  renderHTML: ({ node, HTMLAttributes }) => [node.attrs['tag'], HTMLAttributes, 0],
});

/** A block around other blocks that means nothing by itself. */
export const Container = Node.create({
  name: 'container',
  group: 'block',
  content: 'block+',
  addAttributes: () => ({ tag: { ...tag, default: 'div' } }),
  parseHTML: () => [{ tag: PLAIN_BLOCKS, getAttrs: (block) => (holdsBlocks(block) ? null : false) }],
  renderHTML: ({ node, HTMLAttributes }) => [node.attrs['tag'], HTMLAttributes, 0],
});
