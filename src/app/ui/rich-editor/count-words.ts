/*
 * Counts words as runs of non-space characters, block by block; borders of nested blocks and
 * leaves count as spaces.
 */
import type { Node } from '@tiptap/pm/model';

import { perNode } from './per-node';

const wordsIn = perNode(
  (block) => block.textBetween(0, block.content.size, ' ', ' ').match(/\S+/g)?.length ?? 0,
);

export const countWords = (text: Node): number =>
  text.children.reduce((count, block) => count + wordsIn(block), 0);
