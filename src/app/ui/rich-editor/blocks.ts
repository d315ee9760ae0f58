import type { Node } from '@tiptap/pm/model';

/**
 * Remembers the result for each block of a text. A keystroke replaces only the edited block, so only that one is
 * computed again, however long the text is.
 */
export function perBlock<Result>(compute: (block: Node) => Result): (block: Node) => Result {
  const known = new WeakMap<Node, Result>();
  return (block) => {
    const result = known.has(block) ? known.get(block)! : compute(block);
    known.set(block, result);
    return result;
  };
}

const wordsIn = perBlock(
  (block) => block.textBetween(0, block.content.size, ' ', ' ').match(/\S+/g)?.length ?? 0,
);

export const countWords = (text: Node): number =>
  text.children.reduce((count, block) => count + wordsIn(block), 0);

/** Whether text may flow around a picture or table of the block, even beyond the end of the block. */
const hasFloat = perBlock((block) => {
  const floats = ({ attrs, type }: Node) =>
    /float/.test(attrs['style']) || (['image', 'table'].includes(type.name) && attrs['align'] !== null);
  let isFound = floats(block);
  block.descendants((node) => void (isFound ||= floats(node)));
  return isFound;
});

/** Whether a text is so long that its blocks should be laid out one by one. That is impossible if text flows around them. */
export const isLong = (text: Node): boolean => text.childCount > 100 && !text.children.some(hasFloat);
