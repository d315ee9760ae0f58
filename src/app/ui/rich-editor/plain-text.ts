import type { Node } from '@tiptap/pm/model';

/**
 * Returns the text of blocks without formatting, for programs that can't paste formatted text. Each text block is a line,
 * however deep in a list it is. A table has a line for each row, with tabs between the cells.
 */
export const plainText = (blocks: readonly Node[], separator = '\n'): string =>
  blocks
    .map((block) =>
      block.isTextblock
        ? block.textBetween(0, block.content.size, '', ({ type }) => (type.name === 'hardBreak' ? '\n' : ''))
        : plainText(block.children, block.type.name === 'tableRow' ? '\t' : '\n'),
    )
    .join(separator);
