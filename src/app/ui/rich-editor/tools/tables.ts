/*
 * Defines the tools for tables, grouped for the table menu. Rows and columns are lists of their
 * own, as the context menu of a cell offers just these two groups.
 */
import {
  mdiPageLayoutHeader,
  mdiTableCog,
  mdiTableColumnPlusAfter,
  mdiTableColumnPlusBefore,
  mdiTableColumnRemove,
  mdiTableEdit,
  mdiTableMergeCells,
  mdiTablePlus,
  mdiTableRemove,
  mdiTableRowPlusAfter,
  mdiTableRowPlusBefore,
  mdiTableRowRemove,
  mdiTableSplitCell,
} from '@mdi/js';

import type { Tool, ToolMenu } from './tool';

/**
 * These have no `inside`: their commands fail in a trial run outside a table, and `canUse` then
 * disables them.
 */
export const rowTools: readonly Tool[] = [
  { label: 'EDITOR.ROW_ABOVE', icon: mdiTableRowPlusBefore, run: (chain) => chain.addRowBefore() },
  { label: 'EDITOR.ROW_BELOW', icon: mdiTableRowPlusAfter, run: (chain) => chain.addRowAfter() },
  { label: 'EDITOR.ROW_DELETE', icon: mdiTableRowRemove, run: (chain) => chain.deleteRow() },
];

/**
 * "Before" and "after" are relative to the column of the selected cell.
 */
export const columnTools: readonly Tool[] = [
  {
    label: 'EDITOR.COLUMN_BEFORE',
    icon: mdiTableColumnPlusBefore,
    run: (chain) => chain.addColumnBefore(),
  },
  { label: 'EDITOR.COLUMN_AFTER', icon: mdiTableColumnPlusAfter, run: (chain) => chain.addColumnAfter() },
  { label: 'EDITOR.COLUMN_DELETE', icon: mdiTableColumnRemove, run: (chain) => chain.deleteColumn() },
];

/**
 * Reuses the lists for rows and columns, so a tool added to them also appears in the context menu.
 * A new table can be requested anywhere, but the forms for a cell and a table name `inside`, as a
 * request has no trial run that would fail elsewhere.
 */
export const tableTools: ToolMenu['groups'] = [
  [{ label: 'EDITOR.TABLE_NEW', icon: mdiTablePlus, run: 'table' }],
  rowTools,
  columnTools,
  [
    { label: 'EDITOR.CELLS_MERGE', icon: mdiTableMergeCells, run: (chain) => chain.mergeCells() },
    { label: 'EDITOR.CELL_SPLIT', icon: mdiTableSplitCell, run: (chain) => chain.splitCell() },
    { label: 'EDITOR.HEADER_ROW', icon: mdiPageLayoutHeader, run: (chain) => chain.toggleHeaderRow() },
    { label: 'EDITOR.CELL_FORM', icon: mdiTableEdit, run: 'cell', inside: 'table' },
  ],
  [
    { label: 'EDITOR.TABLE_FORM', icon: mdiTableCog, run: 'tableForm', inside: 'table' },
    { label: 'EDITOR.TABLE_DELETE', icon: mdiTableRemove, run: (chain) => chain.deleteTable() },
  ],
];
