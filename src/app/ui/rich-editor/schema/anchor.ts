import { Node } from '@tiptap/core';

/** An empty element that marks a position in the text, as the target of links. */
export const Anchor = Node.create({
  name: 'anchor',
  group: 'inline',
  inline: true,
  atom: true,
  addAttributes: () => ({ name: { default: null, parseHTML: (element) => element.getAttribute('name') } }),
  parseHTML: () => [{ tag: 'a[name]:not([href])' }],
  renderHTML: ({ HTMLAttributes }) => ['a', HTMLAttributes],
});
