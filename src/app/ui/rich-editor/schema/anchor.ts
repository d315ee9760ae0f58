import { Node } from '@tiptap/core';

/** A place in the text that links lead to. */
export const Anchor = Node.create({
  name: 'anchor',
  group: 'inline',
  inline: true,
  atom: true,
  addAttributes: () => ({ name: { default: null, parseHTML: (element) => element.getAttribute('name') } }),
  parseHTML: () => [{ tag: 'a[name]:not([href])' }],
  renderHTML: ({ HTMLAttributes }) => ['a', HTMLAttributes],
});
