/*
 * Describes the buttons and menus of the text editor as data, and works out which of them suit the
 * current selection. The `run` of a tool is either the name of a request, which the view around
 * the text has to carry out, or a function that adds a command to a Tiptap chain. `canUse` calls
 * such a function with a trial chain, so it must do nothing outside the chain it gets. The tools
 * are built once and shared: `bar` arranges them for the toolbar, and `toolsFor` picks a few for
 * the thing that is selected. Whether a tool is on isn't stored here but asked of the editor
 * through `isOn`.
 */
import type { ChainedCommands, Editor } from '@tiptap/core';
import {
  mdiBackupRestore,
  mdiBookmarkOutline,
  mdiCalendarClockOutline,
  mdiCodeBraces,
  mdiCodeTags,
  mdiContentCopy,
  mdiContentCut,
  mdiContentPaste,
  mdiClipboardTextOutline,
  mdiDotsVertical,
  mdiEyeOutline,
  mdiFileOutline,
  mdiFindReplace,
  mdiFormatAlignCenter,
  mdiFormatAlignJustify,
  mdiFormatAlignLeft,
  mdiFormatAlignRight,
  mdiFormatBold,
  mdiFormatClear,
  mdiFormatHeader1,
  mdiFormatHeader2,
  mdiFormatHeader3,
  mdiFormatHeader4,
  mdiFormatHeader5,
  mdiFormatHeader6,
  mdiFormatIndentDecrease,
  mdiFormatIndentIncrease,
  mdiFormatItalic,
  mdiFormatListBulleted,
  mdiFormatListNumbered,
  mdiFormatParagraph,
  mdiFormatLetterCase,
  mdiFormatPilcrow,
  mdiFormatQuoteClose,
  mdiFormatStrikethrough,
  mdiFormatSubscript,
  mdiFormatSuperscript,
  mdiFormatUnderline,
  mdiImageOutline,
  mdiLinkVariant,
  mdiMinus,
  mdiOmega,
  mdiPageLayoutHeader,
  mdiPlus,
  mdiPrinterOutline,
  mdiRedo,
  mdiSelectAll,
  mdiSelectDrag,
  mdiTable,
  mdiTableColumnPlusAfter,
  mdiTableColumnPlusBefore,
  mdiTableColumnRemove,
  mdiTableEdit,
  mdiTableCog,
  mdiTableMergeCells,
  mdiTablePlus,
  mdiTableRemove,
  mdiTableRowPlusAfter,
  mdiTableRowPlusBefore,
  mdiTableRowRemove,
  mdiTableSplitCell,
  mdiUndo,
  mdiXml,
} from '@mdi/js';

import type { TextKey } from '../../startup/translations';
import { alignTo, alignment, clearForm, indent } from './commands';
import { isShown, toggleSight } from './sight';

/** What a tool asks of the view around the text. */
export type Request =
  | 'anchor'
  | 'cell'
  | 'copy'
  | 'cut'
  | 'date'
  | 'find'
  | 'link'
  | 'newText'
  | 'paste'
  | 'pasteText'
  | 'picture'
  | 'preview'
  | 'print'
  | 'restore'
  | 'source'
  | 'symbol'
  | 'table'
  | 'tableForm';

/**
 * A button or menu entry. It holds no state, so the same object can stand in several menus.
 */
export interface Tool {
  readonly label: TextKey;
  readonly icon: string;
  /**
   * A function has to return the chain without running it: `canUse` calls `run()` on the result
   * itself.
   */
  readonly run: Request | ((chain: ChainedCommands) => ChainedCommands);
  /**
   * Absent for tools that act once, such as undo, and have no state to show.
   */
  readonly isOn?: (editor: Editor) => boolean;
  /** What it works in. */
  readonly inside?: 'table';
}

/** Those that are seldom used. */
export interface ToolMenu {
  readonly label: TextKey;
  /** None where the name of what is on says more. */
  readonly icon?: string;
  /**
   * The outer list holds groups and each inner list the tools of one group, in the order of
   * display.
   */
  readonly groups: readonly (readonly Tool[])[];
}

/**
 * A request can't be tried out, so it counts as possible unless `inside` names an element that
 * isn't active. A function is run on a chain from `editor.can()`, which reports whether the
 * command would work but changes nothing. `inside` is ignored for functions: their commands do
 * that check themselves.
 */
export function canUse({ run, inside }: Tool, editor: Editor): boolean {
  return typeof run === 'string' ? !inside || editor.isActive(inside) : run(editor.can().chain()).run();
}

/**
 * Makes a tool for a mark. `name` has to be the name of the mark in the editor's schema, as it is
 * used both to toggle the mark and to look it up.
 */
const mark = (label: TextKey, icon: string, name: string): Tool => ({
  label,
  icon,
  run: (chain) => chain.toggleMark(name),
  isOn: (editor) => editor.isActive(name),
});

/**
 * Makes a tool for one heading level. It sets the level rather than toggling it, so using it twice
 * leaves a heading; the way back is the paragraph tool.
 */
const heading = (level: 1 | 2 | 3 | 4 | 5 | 6, label: TextKey, icon: string): Tool => ({
  label,
  icon,
  run: (chain) => chain.setNode('heading', { level }),
  // Compare the level too, or all six headings would appear on in any heading.
  isOn: (editor) => editor.isActive('heading', { level }),
});

/**
 * Makes a tool for one alignment. `alignment` gives one value for the selection, so at most one of
 * the four tools is on.
 */
const align = (side: 'left' | 'center' | 'right' | 'justify', label: TextKey, icon: string): Tool => ({
  label,
  icon,
  run: (chain) => chain.command(alignTo(side)),
  isOn: (editor) => alignment(editor) === side,
});

const bold = mark('EDITOR.BOLD', mdiFormatBold, 'bold');
const italic = mark('EDITOR.ITALIC', mdiFormatItalic, 'italic');
/**
 * The trial in `canUse` fails while there is nothing to undo, which disables the button without an
 * `isOn` or a check of its own.
 */
const undo: Tool = { label: 'EDITOR.UNDO', icon: mdiUndo, run: (chain) => chain.undo() };
const redo: Tool = { label: 'EDITOR.REDO', icon: mdiRedo, run: (chain) => chain.redo() };
/**
 * Stands in the toolbar and the insert menu, and `toolsFor` offers it while a link is selected. It
 * needs an `isOn` for that, as `toolsFor` calls it without a check.
 */
const link: Tool = {
  label: 'EDITOR.LINK',
  icon: mdiLinkVariant,
  run: 'link',
  isOn: (editor) => editor.isActive('link'),
};
const picture: Tool = {
  label: 'EDITOR.PICTURE',
  icon: mdiImageOutline,
  run: 'picture',
  // The request is called `picture`, but the node in the document is an `image`.
  isOn: (editor) => editor.isActive('image'),
};
/**
 * Lists are toggled through their own commands, not `toggleMark`, as they wrap blocks instead of
 * marking text.
 */
const bullets: Tool = {
  label: 'EDITOR.BULLETS',
  icon: mdiFormatListBulleted,
  run: (chain) => chain.toggleBulletList(),
  isOn: (editor) => editor.isActive('bulletList'),
};
const numbers: Tool = {
  label: 'EDITOR.NUMBERS',
  icon: mdiFormatListNumbered,
  run: (chain) => chain.toggleOrderedList(),
  isOn: (editor) => editor.isActive('orderedList'),
};

/**
 * Kinds of block, for a menu without an icon. Such a menu shows the name of what is on, so the
 * `isOn` of these tools also decides its text.
 */
const styles: readonly Tool[] = [
  {
    label: 'EDITOR.PARAGRAPH',
    icon: mdiFormatParagraph,
    run: (chain) => chain.setNode('paragraph', { tag: 'p' }),
    // A quote contains paragraphs, so both would be active in it. Leave the paragraph off there,
    // so that the quote is the one that counts.
    isOn: (editor) => editor.isActive('paragraph') && !editor.isActive('blockquote'),
  },
  heading(1, 'EDITOR.HEADING_1', mdiFormatHeader1),
  heading(2, 'EDITOR.HEADING_2', mdiFormatHeader2),
  heading(3, 'EDITOR.HEADING_3', mdiFormatHeader3),
  heading(4, 'EDITOR.HEADING_4', mdiFormatHeader4),
  heading(5, 'EDITOR.HEADING_5', mdiFormatHeader5),
  heading(6, 'EDITOR.HEADING_6', mdiFormatHeader6),
  {
    label: 'EDITOR.QUOTE',
    icon: mdiFormatQuoteClose,
    run: (chain) => chain.toggleBlockquote(),
    isOn: (editor) => editor.isActive('blockquote'),
  },
  {
    label: 'EDITOR.CODE_BLOCK',
    icon: mdiCodeBraces,
    run: (chain) => chain.toggleCodeBlock(),
    isOn: (editor) => editor.isActive('codeBlock'),
  },
];

/**
 * Three groups: marks with the tool that clears formatting, then alignment, then indentation. Bold
 * and italic aren't among them, as `bar` has separate buttons for these.
 */
const formats: ToolMenu['groups'] = [
  [
    mark('EDITOR.UNDERLINE', mdiFormatUnderline, 'underline'),
    mark('EDITOR.STRIKE', mdiFormatStrikethrough, 'strike'),
    mark('EDITOR.SUPERSCRIPT', mdiFormatSuperscript, 'superscript'),
    mark('EDITOR.SUBSCRIPT', mdiFormatSubscript, 'subscript'),
    mark('EDITOR.CODE', mdiCodeTags, 'code'),
    { label: 'EDITOR.CLEAR_FORMAT', icon: mdiFormatClear, run: (chain) => chain.command(clearForm) },
  ],
  [
    align('left', 'EDITOR.ALIGN_LEFT', mdiFormatAlignLeft),
    align('center', 'EDITOR.ALIGN_CENTER', mdiFormatAlignCenter),
    align('right', 'EDITOR.ALIGN_RIGHT', mdiFormatAlignRight),
    align('justify', 'EDITOR.JUSTIFY', mdiFormatAlignJustify),
  ],
  [
    { label: 'EDITOR.INDENT', icon: mdiFormatIndentIncrease, run: (chain) => chain.command(indent(1)) },
    { label: 'EDITOR.OUTDENT', icon: mdiFormatIndentDecrease, run: (chain) => chain.command(indent(-1)) },
  ],
];

/**
 * Mixes both kinds of tool: the rule is inserted at once by a command, while the others are
 * requests, as they need something from the view first.
 */
const insertions: readonly Tool[] = [
  link,
  picture,
  { label: 'EDITOR.ANCHOR', icon: mdiBookmarkOutline, run: 'anchor' },
  { label: 'EDITOR.RULE', icon: mdiMinus, run: (chain) => chain.setHorizontalRule() },
  { label: 'EDITOR.SYMBOL', icon: mdiOmega, run: 'symbol' },
  { label: 'EDITOR.DATE', icon: mdiCalendarClockOutline, run: 'date' },
];

/**
 * The order of the groups matters: `toolsFor` takes the second and third by position, as rows and
 * columns. A group put before them would end up in the wrong menu.
 */
const tableTools: ToolMenu['groups'] = [
  [{ label: 'EDITOR.TABLE_NEW', icon: mdiTablePlus, run: 'table' }],
  [
    { label: 'EDITOR.ROW_ABOVE', icon: mdiTableRowPlusBefore, run: (chain) => chain.addRowBefore() },
    { label: 'EDITOR.ROW_BELOW', icon: mdiTableRowPlusAfter, run: (chain) => chain.addRowAfter() },
    { label: 'EDITOR.ROW_DELETE', icon: mdiTableRowRemove, run: (chain) => chain.deleteRow() },
  ],
  [
    {
      label: 'EDITOR.COLUMN_BEFORE',
      icon: mdiTableColumnPlusBefore,
      // Needs no `inside`: outside a table the trial in `canUse` fails. The requests `cell` and
      // `tableForm` have no such trial and must name the table.
      run: (chain) => chain.addColumnBefore(),
    },
    { label: 'EDITOR.COLUMN_AFTER', icon: mdiTableColumnPlusAfter, run: (chain) => chain.addColumnAfter() },
    { label: 'EDITOR.COLUMN_DELETE', icon: mdiTableColumnRemove, run: (chain) => chain.deleteColumn() },
  ],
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

/**
 * Apart from "select all", these are requests without `inside`, so `canUse` never disables them.
 */
const clipboard: readonly Tool[] = [
  { label: 'EDITOR.CUT', icon: mdiContentCut, run: 'cut' },
  { label: 'EDITOR.COPY', icon: mdiContentCopy, run: 'copy' },
  { label: 'EDITOR.PASTE', icon: mdiContentPaste, run: 'paste' },
  { label: 'EDITOR.PASTE_TEXT', icon: mdiClipboardTextOutline, run: 'pasteText' },
  { label: 'EDITOR.SELECT_ALL', icon: mdiSelectAll, run: (chain) => chain.selectAll() },
];

const more: ToolMenu['groups'] = [
  [{ label: 'EDITOR.FIND', icon: mdiFindReplace, run: 'find' }, ...clipboard],
  [
    { label: 'PHRASE.LABEL_1052', icon: mdiEyeOutline, run: 'preview' },
    { label: 'EDITOR.SOURCE', icon: mdiXml, run: 'source' },
    {
      label: 'EDITOR.BLOCKS',
      icon: mdiSelectDrag,
      // `canUse` can try this without switching anything, as the metadata is set on a transaction
      // that is not dispatched.
      run: (chain) => chain.command(toggleSight('blocks')),
      isOn: (editor) => isShown(editor, 'blocks'),
    },
    {
      label: 'EDITOR.INVISIBLES',
      icon: mdiFormatPilcrow,
      run: (chain) => chain.command(toggleSight('signs')),
      isOn: (editor) => isShown(editor, 'signs'),
    },
  ],
  [
    { label: 'EDITOR.PRINT', icon: mdiPrinterOutline, run: 'print' },
    { label: 'EDITOR.NEW', icon: mdiFileOutline, run: 'newText' },
    { label: 'EDITOR.RESTORE', icon: mdiBackupRestore, run: 'restore' },
  ],
];

/** In the order in which they are needed: a narrow screen shows the first ones. */
export const bar: readonly (Tool | ToolMenu)[] = [
  bold,
  italic,
  bullets,
  numbers,
  { label: 'EDITOR.STYLE', groups: [styles] },
  { label: 'EDITOR.FORMAT', icon: mdiFormatLetterCase, groups: formats },
  link,
  picture,
  { label: 'EDITOR.INSERT', icon: mdiPlus, groups: [insertions] },
  { label: 'EDITOR.TABLE', icon: mdiTable, groups: tableTools },
  undo,
  redo,
  { label: 'EDITOR.MORE', icon: mdiDotsVertical, groups: more },
];

/** What is often done with the very thing that somebody points at. */
export function toolsFor(editor: Editor): ToolMenu['groups'] {
  // Both can be on at once, for a picture inside a link; they then share one group. The `!` holds
  // because both tools define `isOn`.
  const things = [link, picture].filter(({ isOn }) => isOn!(editor));
  // Skips the first group, which inserts a new table. Inside one, the rows and columns are of use.
  const [, rows, columns] = tableTools;
  const groups = [
    ...(things.length > 0 ? [things] : []),
    ...(editor.isActive('table') ? [rows, columns] : []),
  ];
  // The clipboard comes first, but doesn't count as a reason for a menu: in plain text the result
  // is empty. For a link in a table cell, it is the clipboard, the link, the rows and the columns.
  return groups.length > 0 ? [clipboard, ...groups] : [];
}
