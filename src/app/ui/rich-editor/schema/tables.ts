import { Table, TableCell, TableHeader } from '@tiptap/extension-table';

/**
 * Table with its caption. It looks the same in the editor as later for readers, without the wrapper and column widths
 * that the base class adds.
 */
export const StyledTable = Table.extend({
  addAttributes: () => ({
    caption: {
      default: null,
      rendered: false,
      parseHTML: (table) => table.querySelector(':scope > caption')?.textContent ?? null,
    },
  }),
  parseHTML: () => [{ tag: 'table' }, { tag: 'caption', ignore: true }],
  renderHTML: ({ node, HTMLAttributes }) => [
    'table',
    HTMLAttributes,
    ...(node.attrs['caption'] ? [['caption', node.attrs['caption']]] : []),
    ['tbody', 0],
  ],
  addNodeView: () => null,
});

/**
 * Reads the property of the cell instead of its attribute. Browsers limit `colSpan` to 1000 columns, while an attribute
 * with a million columns would exhaust the memory.
 */
const span = (name: 'colSpan' | 'rowSpan') => ({
  default: 1,
  parseHTML: (cell: HTMLElement) => (cell as HTMLTableCellElement)[name] || 1,
});

/**
 * Attributes of merged cells. Those of the base classes for width and alignment are left out, since the editor sets
 * both in `style`.
 */
const attributes = { addAttributes: () => ({ colspan: span('colSpan'), rowspan: span('rowSpan') }) };

export const StyledCell = TableCell.extend(attributes);
export const StyledHeader = TableHeader.extend(attributes);
