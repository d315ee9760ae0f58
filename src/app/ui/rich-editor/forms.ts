/*
 * Describes, as plain objects, the forms with which the editor inserts or changes links, pictures,
 * anchors, code blocks and colours. `fields` lists the inputs, `read` supplies their present
 * values under the same names, and `apply` turns the entered values into editor commands. No state
 * is kept between these calls: `read` and `apply` look at the selection anew, so the selection at
 * the time of `apply` decides what changes.
 */
import type { Editor } from '@tiptap/core';

import { webAddress } from '../../core/web-address';
import { joinLines, styleText, textStyle } from './commands';
import { hexColour } from './styles';
import { cell, table, tableForm } from './table-forms';
import type { ToolForm } from './tool-form';
import { linkAddress } from './web-link';

/** Whether the form for a link also asks for its text: nothing is selected, and the cursor is in no link. */
const asksForText = (editor: Editor): boolean => editor.state.selection.empty && !editor.isActive('link');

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
    ...(asksForText(editor) ? [{ name: 'words', label: 'EDITOR.WORDS_SHOWN' } as const] : []),
  ],
  read: (editor) => ({ address: editor.getAttributes('link')['href'] ?? '' }),
  apply: (editor, { address, words }) => {
    // The assertion holds only for an address that `fits` has accepted.
    const href = linkAddress(address)!;
    if (asksForText(editor)) {
      const marks = [{ type: 'link', attrs: { href } }];
      editor.commands.insertContent({ type: 'text', text: words || address.trim(), marks });
    } else {
      // With just a cursor in a link, the range grows to the whole link, so that all of it gets
      // the new address.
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
    // Without a height, the browser keeps the proportions of the picture.
    const attrs = { src: webAddress(src.trim()), alt, width: width || null, height: null };
    if (editor.isActive('image')) {
      // Changing attributes moves no positions, so this is still the place behind the picture
      // afterwards. If the picture stayed selected, the next typed letter would replace it.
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
      // Spaces around the name are ignored, but "part 1" is refused, and so is an empty name.
      fits: (text) => /^\S+$/.test(text.trim()),
      hint: 'EDITOR.ANCHOR_HINT',
    },
  ],
  read: (editor) => ({ name: editor.getAttributes('anchor')['name'] ?? '' }),
  apply: (editor, { name }) => {
    // Insert the anchor before the selected text, or it would replace that text.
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
      // Accepts "c++", "c#" and also an empty text, since the language is optional.
      fits: (text) => /^[\w+#-]*$/.test(text),
      hint: 'EDITOR.LANGUAGE_HINT',
    },
  ],
  read: (editor) => ({ language: editor.getAttributes('codeBlock')['language'] ?? '' }),
  apply: (editor, { language }) => {
    const attributes = { language: language.toLowerCase() };
    // `joinLines` creates its block without a language and selects the text in it, so
    // `setCodeBlock` must come second to set the language there.
    editor.chain().command(joinLines).setCodeBlock(attributes).run();
  },
};

/** Default colours of a text and its background. Choosing one of them removes the colour from the selected text. */
const DEFAULT_COLOURS = { color: '#000000', 'background-color': '#ffffff' };
const COLOURS = Object.entries(DEFAULT_COLOURS);

const colour: ToolForm = {
  heading: 'EDITOR.COLOR',
  fields: () => [
    { name: 'color', label: 'EDITOR.COLOR', type: 'color' },
    { name: 'background-color', label: 'EDITOR.BACKGROUND', type: 'color' },
  ],
  read: (editor) =>
    Object.fromEntries(COLOURS.map(([name, plain]) => [name, hexColour(textStyle(editor, name), plain)])),
  // A method rather than an arrow function, since it needs `this` to call `read`.
  apply(editor, values) {
    const current = this.read(editor);
    const chain = editor.chain();
    // `read` sees only the start of the selection. Skipping unchanged values keeps other colours
    // further on: if only the background changes, red and blue words stay red and blue.
    for (const [name, plain] of COLOURS.filter(([name]) => values[name] !== current[name])) {
      chain.command(styleText(name, values[name] === plain ? '' : values[name]));
    }
    chain.run();
  },
  remove: {
    isPossible: (editor) => COLOURS.some(([name]) => textStyle(editor, name)),
    run: (editor) => {
      const chain = editor.chain();
      COLOURS.forEach(([name]) => chain.command(styleText(name, '')));
      chain.run();
    },
  },
};

export const forms = { anchor, cell, code, colour, link, picture, table, tableForm };
