import type { Editor } from '@tiptap/core';

import { webAddress } from '../../core/web-address';
import type { TextKey } from '../../startup/translations';
import { changeCells, joinLines, selectedCell } from './commands';
import { styleOf, withStyle } from './styles';
import { linkAddress } from './web-link';

type Values = Readonly<Record<string, string>>;

export interface FormField {
  readonly name: string;
  readonly label: TextKey;
  readonly type?: 'color' | 'number' | 'url';
  readonly required?: boolean;
  readonly fits?: (text: string) => boolean;
  readonly hint?: TextKey;
}

/** What a tool has to know before it can do its work. */
export interface ToolForm {
  readonly heading: TextKey;
  readonly fields: (editor: Editor) => readonly FormField[];
  /** What is there already. */
  readonly read: (editor: Editor) => Values;
  readonly apply: (editor: Editor, values: Values) => void;
  /** Takes away what is there. */
  readonly remove?: {
    readonly isPossible: (editor: Editor) => boolean;
    readonly run: (editor: Editor) => void;
  };
}

const WHITE = '#ffffff';

/** Whole words are linked, or those that the user types now. */
const needsWords = (editor: Editor): boolean => editor.state.selection.empty && !editor.isActive('link');

const link: ToolForm = {
  heading: 'EDITOR.LINK',
  fields: (editor) => [
    {
      name: 'address',
      label: 'EDITOR.ADDRESS',
      type: 'url',
      required: true,
      fits: (text) => linkAddress(text) !== undefined,
      hint: 'EDITOR.LINK_HINT',
    },
    ...(needsWords(editor) ? [{ name: 'words', label: 'EDITOR.WORDS_SHOWN' } as const] : []),
  ],
  read: (editor) => ({ address: editor.getAttributes('link')['href'] ?? '' }),
  apply: (editor, { address, words }) => {
    const href = linkAddress(address)!;
    if (needsWords(editor)) {
      const marks = [{ type: 'link', attrs: { href } }];
      editor.commands.insertContent({ type: 'text', text: words || address.trim(), marks });
    } else {
      editor.chain().extendMarkRange('link').setLink({ href }).run();
    }
  },
  remove: {
    isPossible: (editor) => editor.isActive('link'),
    run: (editor) => editor.chain().extendMarkRange('link').unsetLink().run(),
  },
};

const picture: ToolForm = {
  heading: 'EDITOR.PICTURE',
  fields: () => [
    {
      name: 'src',
      label: 'EDITOR.ADDRESS',
      type: 'url',
      required: true,
      fits: (text) => webAddress(text.trim()) !== undefined,
      hint: 'EDITOR.PICTURE_HINT',
    },
    { name: 'alt', label: 'EDITOR.PICTURE_WORDS' },
    { name: 'width', label: 'EDITOR.PICTURE_WIDTH', type: 'number' },
  ],
  read: (editor) => {
    const { src, alt, width } = editor.getAttributes('image');
    return { src: src ?? '', alt: alt ?? '', width: String(width ?? '') };
  },
  apply: (editor, { src, alt, width }) => {
    // The height follows.
    const attrs = { src: webAddress(src.trim()), alt, width: width || null, height: null };
    if (editor.isActive('image')) {
      const behind = editor.state.selection.to;
      editor.chain().updateAttributes('image', attrs).setTextSelection(behind).run();
    } else {
      editor.commands.insertContent({ type: 'image', attrs });
    }
  },
};

const anchor: ToolForm = {
  heading: 'EDITOR.ANCHOR',
  fields: () => [
    {
      name: 'name',
      label: 'NOUNS.NAME',
      required: true,
      fits: (text) => /^\S+$/.test(text.trim()),
      hint: 'EDITOR.ANCHOR_HINT',
    },
  ],
  read: (editor) => ({ name: editor.getAttributes('anchor')['name'] ?? '' }),
  apply: (editor, { name }) => {
    // In front of the words that are selected, which stay.
    const { from } = editor.state.selection;
    editor.commands.insertContentAt(from, { type: 'anchor', attrs: { name: name.trim() } });
  },
};

const code: ToolForm = {
  heading: 'EDITOR.CODE_BLOCK',
  fields: () => [
    {
      name: 'language',
      label: 'EDITOR.LANGUAGE',
      fits: (text) => /^[\w+#-]*$/.test(text),
      hint: 'EDITOR.LANGUAGE_HINT',
    },
  ],
  read: (editor) => ({ language: editor.getAttributes('codeBlock')['language'] ?? '' }),
  apply: (editor, { language }) => {
    const attributes = { language: language.toLowerCase() };
    editor.chain().command(joinLines).setCodeBlock(attributes).run();
  },
};

const isCount = (text: string): boolean => /^[1-9]\d?$/.test(text);

const table: ToolForm = {
  heading: 'EDITOR.TABLE_NEW',
  fields: () => [
    { name: 'rows', label: 'EDITOR.ROWS', type: 'number', required: true, fits: isCount },
    { name: 'cols', label: 'EDITOR.COLUMNS', type: 'number', required: true, fits: isCount },
  ],
  read: () => ({ rows: '3', cols: '3' }),
  apply: (editor, { rows, cols }) => {
    editor
      .chain()
      .insertTable({ rows: Number(rows), cols: Number(cols), withHeaderRow: false })
      .updateAttributes('table', { style: 'width: 100%' })
      .run();
  },
};

/** In hundredths of what is around it. */
const isShare = (text: string): boolean => Number(text) <= 100;

const percent = (width: string): string => (width.endsWith('%') ? width.slice(0, -1) : '');

const tableForm: ToolForm = {
  heading: 'EDITOR.TABLE_FORM',
  fields: () => [
    { name: 'caption', label: 'EDITOR.CAPTION' },
    { name: 'width', label: 'EDITOR.WIDTH', type: 'number', fits: isShare },
  ],
  read: (editor) => {
    const { caption, style } = editor.getAttributes('table');
    return { caption: caption ?? '', width: percent(styleOf(style, 'width')) };
  },
  apply(editor, { caption, width }) {
    const { style } = editor.getAttributes('table');
    const isKept = width === this.read(editor)['width'];
    editor.commands.updateAttributes('table', {
      caption: caption || null,
      style: isKept ? style : withStyle(style, 'width', width && `${width}%`),
    });
  },
};

const cell: ToolForm = {
  heading: 'EDITOR.CELL_FORM',
  fields: () => [
    { name: 'background-color', label: 'EDITOR.BACKGROUND', type: 'color' },
    { name: 'width', label: 'EDITOR.WIDTH', type: 'number', fits: isShare },
  ],
  read: (editor) => {
    const style = selectedCell(editor)?.attrs['style'];
    return {
      'background-color': hexColour(styleOf(style, 'background-color')),
      width: percent(styleOf(style, 'width')),
    };
  },
  apply(editor, values) {
    const present = this.read(editor);
    const colour = values['background-color'];
    // The others may look different, and widths be no share: what is not changed stays.
    editor.commands.command(
      changeCells({
        ...(colour !== present['background-color'] && { 'background-color': colour === WHITE ? '' : colour }),
        ...(values['width'] !== present['width'] && { width: values['width'] && `${values['width']}%` }),
      }),
    );
  },
};

/** The only way in which a field for colours takes one. */
function hexColour(colour: string): string {
  const canvas = document.createElement('canvas').getContext('2d')!;
  canvas.fillStyle = WHITE;
  canvas.fillStyle = colour;
  return canvas.fillStyle;
}

export const forms = { anchor, cell, code, link, picture, table, tableForm };
