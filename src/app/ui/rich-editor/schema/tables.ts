import { Table, TableCell, TableHeader } from '@tiptap/extension-table';

/** With its title, and as the reader's page lays it out. */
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

/** As the browser counts: one that is written as a million columns would take all memory. */
const span = (name: 'colSpan' | 'rowSpan') => ({
  default: 1,
  parseHTML: (cell: HTMLElement) => (cell as HTMLTableCellElement)[name] || 1,
});

/** Width and alignment are styles like all others. */
const attributes = { addAttributes: () => ({ colspan: span('colSpan'), rowspan: span('rowSpan') }) };

export const StyledCell = TableCell.extend(attributes);
export const StyledHeader = TableHeader.extend(attributes);
