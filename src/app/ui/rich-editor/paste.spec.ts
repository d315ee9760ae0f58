/*
 * Checks pasting at two levels. The first three tests pass HTML strings to `pastedMarkup` and look
 * at the cleaned result. The last one pastes into a real editor, where `transformPastedHTML` runs
 * before `transformPasted` and the slice is then fitted in at the cursor. At both levels,
 * `data-pm-slice` in the HTML marks it as copied from an editor.
 */
import { Editor } from '@tiptap/core';

import { readMarkup, writeMarkup } from './markup';
import { pastedMarkup, pasting } from './paste';
import { schema } from './schema/schema';

it('pasted HTML keeps its structure, and loses fonts and embedded pictures', () => {
  const pasted =
    '<b style="font-weight: normal"><p style="font-family: Arial; text-align: right">a</p></b>' +
    '<img src="data:image/png;base64,AA"><img src="https://noce.it/a.png" onerror="alert(1)">';
  expect(pastedMarkup(pasted)).toEqual({
    markup:
      '<b style="font-weight: normal;"><p style="text-align: right;">a</p></b>' +
      '<img src="https://noce.it/a.png" loading="lazy">',
    isLossy: true,
  });
});

// Only an element with the class is replaced, so the `&nbsp;` before the euro sign, which has
// none, stays.
it('spaces beside formatted words, which Safari copies as non-breaking ones, are usual spaces again', () => {
  const pasted = 'di<span class="Apple-converted-space">&nbsp;</span><b>noce</b>, 5&nbsp;€';
  expect(pastedMarkup(pasted).markup).toBe('di <b>noce</b>, 5&nbsp;€');
});

it('list items from a word processor become HTML lists', () => {
  // The paragraphs are siblings: their nesting is given only by `level` in `mso-list`, and the
  // number or bullet is ordinary text in a span.
  const line = (level: number, sign: string, text: string) =>
    `<p class=MsoListParagraph style='mso-list:l0 level${level} lfo1'><!--[if !supportLists]-->` +
    `<span style='font-family:Symbol'><span style='mso-list:Ignore'>${sign}<span>&nbsp; </span></span></span>` +
    `<!--[endif]-->${text}<o:p></o:p></p>\n`;
  const pasted =
    line(1, '3.', 'a') +
    line(2, 'o', 'b') +
    line(2, 'o', 'c') +
    line(1, '4.', 'd') +
    '<p>e</p>' +
    line(1, '·', 'f');
  // Empty spans and newlines left over from the input are cut out before comparing. `start="3"`
  // comes from the sign `3.`, and the paragraph `e` separates the last item into a list of its
  // own.
  expect(pastedMarkup(pasted).markup.replace(/<span><\/span>|\n/g, '')).toBe(
    '<ol start="3"><li>a<ul><li>b</li><li>c</li></ul></li><li>d</li></ol><p>e</p><ul><li>f</li></ul>',
  );
});

// "|" marks the cursor.
it.each([
  ['<p>a|z</p>', '<h2>b</h2>', '<p>a</p><h2>b</h2><p>z</p>'],
  ['<p>a|</p>', '<ul><li>b</li><li>c</li></ul>', '<p>a</p><ul><li>b</li><li>c</li></ul>'],
  ['<ul><li>a|z</li></ul>', '<ol><li>b</li></ol>', '<ul><li>a</li><li>b</li><li>z</li></ul>'],
  ['<p>|</p>', '<div><h2>b</h2><p>c</p></div>', '<h2>b</h2><p>c</p>'],
  ['<p>a|z</p>', '<p>b</p><p>c</p>', '<p>ab</p><p>cz</p>'],
  ['<p>a|</p>', '<h2 data-pm-slice="1 1 []">b</h2>', '<p>ab</p>'],
])('pasting into %s inserts %s', (before, pasted, after) => {
  const editor = new Editor({
    element: document.createElement('div'),
    extensions: [...schema],
    editorProps: pasting(() => undefined),
  });
  editor.commands.setContent(readMarkup(before, editor.schema));
  let from = 0;
  // Finds the document position of the marker: in `<p>a|z</p>`, the text starts at 1 and `|` has
  // index 1, so `from` is 2. A later text node would overwrite `from`, so `before` may contain
  // only one.
  editor.state.doc.descendants(({ text }, at) => {
    from = text ? at + text.indexOf('|') : from;
  });
  editor
    .chain()
    .deleteRange({ from, to: from + 1 })
    .setTextSelection(from)
    .run();
  editor.view.pasteHTML(pasted, new Event('paste') as ClipboardEvent);
  expect(writeMarkup(editor.state.doc)).toBe(after);
  editor.destroy();
});
