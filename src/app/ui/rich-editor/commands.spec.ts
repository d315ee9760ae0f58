/*
 * Checks `styleText` from markup to markup: the text is parsed, two of its letters get another
 * colour or none, and the written result is compared.
 */
import { Editor } from '@tiptap/core';

import { styleText } from './commands';
import { readMarkup, writeMarkup } from './markup';
import { schema } from './schema/schema';

const text = '<p>a<span style="color: red;">bc</span><strong style="color: red;">de</strong>f</p>';

it.each([
  [
    'blue',
    '<p>a<span style="color: red;">b</span><span style="color: blue;">c<strong>d</strong></span>' +
      '<strong style="color: red;">e</strong>f</p>',
  ],
  [
    '',
    '<p>a<span style="color: red;">b</span>c<strong>d</strong><strong style="color: red;">e</strong>f</p>',
  ],
])('the colour "%s" replaces others within the selection only', (colour, after) => {
  const editor = new Editor({ element: null, extensions: [...schema] });
  editor.commands.setContent(readMarkup(text, editor.schema));
  // The paragraph opens at position 0, so "a" spans 1 to 2, and 3 to 5 selects "c" and "d": the
  // end of the span and the start of the bold text.
  editor.chain().setTextSelection({ from: 3, to: 5 }).command(styleText('color', colour)).run();
  expect(writeMarkup(editor.state.doc)).toBe(after);
});
