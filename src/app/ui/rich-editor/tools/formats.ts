/*
 * Defines the tools that change how text looks or what kind of block it is. Three small factories
 * build the tools for marks, headings and alignments, which differ only in a name, level or side;
 * the rest are written out. Most add a command to the chain they are given, but code blocks and
 * colours open a panel. The exports are either single tools or ready groups, which the toolbar
 * places as they are.
 */
import {
  mdiCodeBraces,
  mdiCodeTags,
  mdiFormatAlignCenter,
  mdiFormatAlignJustify,
  mdiFormatAlignLeft,
  mdiFormatAlignRight,
  mdiFormatBold,
  mdiFormatClear,
  mdiFormatColorText,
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
  mdiFormatQuoteClose,
  mdiFormatStrikethrough,
  mdiFormatSubscript,
  mdiFormatSuperscript,
  mdiFormatPilcrowArrowLeft,
  mdiFormatUnderline,
} from '@mdi/js';

import type { TextKey } from '../../../startup/translations';
import { alignTo, alignment, clearFormatting, indent, isRightToLeft, turnLines } from '../commands';
import type { Tool, ToolMenu } from './tool';

/**
 * The same `name` toggles the mark and tells whether it is active, so it has to match the mark in
 * the schema.
 */
const mark = (label: TextKey, icon: string, name: string): Tool => ({
  label,
  icon,
  run: (chain) => chain.toggleMark(name),
  isOn: (editor) => editor.isActive(name),
});

/**
 * Uses `setNode`, not a toggle: choosing the active level again keeps the heading. `canUse` still
 * leaves that tool enabled, because it is on.
 */
const heading = (level: 1 | 2 | 3 | 4 | 5 | 6, label: TextKey, icon: string): Tool => ({
  label,
  icon,
  run: (chain) => chain.setNode('heading', { level }),
  // Without the level, each of the six tools would be on in any heading.
  isOn: (editor) => editor.isActive('heading', { level }),
});

/**
 * The sides exclude each other, as `alignment` returns a single value to compare with.
 */
const align = (side: 'left' | 'center' | 'right' | 'justify', label: TextKey, icon: string): Tool => ({
  label,
  icon,
  run: (chain) => chain.command(alignTo(side)),
  isOn: (editor) => alignment(editor) === side,
});

/**
 * Bold, italic and the two lists are exported singly, because they are buttons of the toolbar
 * itself and not entries of a menu.
 */
export const bold = mark('EDITOR.BOLD', mdiFormatBold, 'bold');
export const italic = mark('EDITOR.ITALIC', mdiFormatItalic, 'italic');
export const bullets: Tool = {
  label: 'EDITOR.BULLETS',
  icon: mdiFormatListBulleted,
  run: (chain) => chain.toggleBulletList(),
  isOn: (editor) => editor.isActive('bulletList'),
};
export const numbers: Tool = {
  label: 'EDITOR.NUMBERS',
  icon: mdiFormatListNumbered,
  run: (chain) => chain.toggleOrderedList(),
  isOn: (editor) => editor.isActive('orderedList'),
};

/**
 * Entries of the menu that shows the name of the active tool instead of an icon. Their `isOn`
 * therefore affects the text of the button, not just a highlight.
 */
export const styles: readonly Tool[] = [
  {
    label: 'EDITOR.PARAGRAPH',
    icon: mdiFormatParagraph,
    run: (chain) => chain.setNode('paragraph', { tag: 'p' }),
    // The paragraphs inside a quote are active too. Exclude them, or both "paragraph" and "quote"
    // would be on there.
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
    run: 'code',
    // Looks for the `codeBlock` node. The request `code` above it opens a panel and is unrelated
    // to the mark `code` in `formats`, which is for code within a line.
    isOn: (editor) => editor.isActive('codeBlock'),
  },
];

/**
 * The groups are for marks, alignment and the direction or depth of lines. The colour tool has no
 * `isOn`, so it never appears active; clearing the format is a single action and has none either.
 */
export const formats: ToolMenu['groups'] = [
  [
    mark('EDITOR.UNDERLINE', mdiFormatUnderline, 'underline'),
    mark('EDITOR.STRIKE', mdiFormatStrikethrough, 'strike'),
    mark('EDITOR.SUPERSCRIPT', mdiFormatSuperscript, 'superscript'),
    mark('EDITOR.SUBSCRIPT', mdiFormatSubscript, 'subscript'),
    mark('EDITOR.CODE', mdiCodeTags, 'code'),
    { label: 'EDITOR.COLOR', icon: mdiFormatColorText, run: 'colour' },
    { label: 'EDITOR.CLEAR_FORMAT', icon: mdiFormatClear, run: (chain) => chain.command(clearFormatting) },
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
    {
      label: 'EDITOR.RIGHT_TO_LEFT',
      icon: mdiFormatPilcrowArrowLeft,
      // `turnLines` is itself a command and is passed on as it is, whereas `indent` and `alignTo`
      // have to be called first to make one.
      run: (chain) => chain.command(turnLines),
      isOn: isRightToLeft,
    },
  ],
];
