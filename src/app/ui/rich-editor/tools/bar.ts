/*
 * Arranges the tools of the text editor into the toolbar and the context menu. Formats and table
 * tools are imported; the tools for history, links, pictures, insertions, clipboard and view are
 * defined here. `bar` is a fixed list that mixes single tools with menus, while `toolsFor` builds
 * its groups anew from what is active in the editor. Both use the same tool objects, so a change
 * to a tool shows in both places.
 */
import {
  mdiBackupRestore,
  mdiBookmarkOutline,
  mdiCalendarClockOutline,
  mdiClipboardTextOutline,
  mdiContentCopy,
  mdiContentCut,
  mdiContentPaste,
  mdiDotsVertical,
  mdiEyeOutline,
  mdiFileOutline,
  mdiFindReplace,
  mdiFormatLetterCase,
  mdiFormatPilcrow,
  mdiImageOutline,
  mdiLinkVariant,
  mdiMinus,
  mdiOmega,
  mdiPlus,
  mdiPrinterOutline,
  mdiRedo,
  mdiSelectAll,
  mdiSelectDrag,
  mdiTable,
  mdiUndo,
  mdiXml,
} from '@mdi/js';
import type { Editor } from '@tiptap/core';

import { isShown, toggleSight } from '../sight';
import { bold, bullets, formats, italic, numbers, styles } from './formats';
import { columnTools, rowTools, tableTools } from './tables';
import type { Tool, ToolMenu } from './tool';

/**
 * Undo and redo have no `isOn`, so a trial run of the command alone decides whether they are
 * enabled.
 */
const undo: Tool = { label: 'EDITOR.UNDO', icon: mdiUndo, run: (chain) => chain.undo() };
const redo: Tool = { label: 'EDITOR.REDO', icon: mdiRedo, run: (chain) => chain.redo() };
/**
 * `toolsFor` calls the `isOn` of this tool and of `picture` without a check, so neither may lose
 * it.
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
  // The document calls this node `image`, unlike the request `picture`.
  isOn: (editor) => editor.isActive('image'),
};
/**
 * Link and picture aren't in this menu, as `bar` has a button for each.
 */
const insertions: readonly Tool[] = [
  { label: 'EDITOR.ANCHOR', icon: mdiBookmarkOutline, run: 'anchor' },
  { label: 'EDITOR.RULE', icon: mdiMinus, run: (chain) => chain.setHorizontalRule() },
  { label: 'EDITOR.SYMBOL', icon: mdiOmega, run: 'symbol' },
  { label: 'EDITOR.DATE', icon: mdiCalendarClockOutline, run: 'date' },
];

/**
 * Shared by the "more" menu and the context menu. Cut, copy and both ways to paste are requests to
 * the editor component; "select all" is an ordinary command in the chain.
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
      // `toggleSight` changes the state of the `Sight` plugin, not the document, and `isShown`
      // reads it back for the button.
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

/** The most needed tools come first: a narrow screen shows the others only after scrolling. */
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

/** Returns the context menu for a selected link or picture, or a cell of a table. Empty for plain text. */
export function toolsFor(editor: Editor): ToolMenu['groups'] {
  // A picture inside a link activates both tools, which then form one group.
  const things = [link, picture].filter(({ isOn }) => isOn!(editor));
  const groups = [
    ...(things.length > 0 ? [things] : []),
    ...(editor.isActive('table') ? [rowTools, columnTools] : []),
  ];
  // The clipboard is added only to a menu that has something else to offer. In a table cell
  // without a link or picture, the result is the clipboard, the rows and the columns.
  return groups.length > 0 ? [clipboard, ...groups] : [];
}
