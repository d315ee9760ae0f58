/*
 * Sends HTML through `readMarkup` and then `writeMarkup`, and compares what comes out with what
 * went in. The first table holds HTML that must survive this round trip, the second holds HTML
 * that is rewritten into another form, and the third tells which texts are written as an empty
 * string. They share one schema, built without an editor, so nothing that an editor adds to its
 * document, such as a trailing paragraph, plays a part here.
 */
import { getSchema } from '@tiptap/core';

import { readMarkup, writeMarkup } from './markup';
import { schema } from './schema/schema';

/**
 * The spread makes a mutable copy, because `schema` is a readonly array and `getSchema` takes a
 * plain one.
 */
const text = getSchema([...schema]);
const rewrite = (markup: string): string => writeMarkup(readMarkup(markup, text));

it.each([
  '<h2 style="text-align: center">Plan</h2><p style="padding-left: 40px">In</p><p><br></p><p>End</p>',
  '<p><strong>a</strong> <em>b</em> <u>c</u> <s>d</s> x<sup>2</sup> H<sub>2</sub>O <code>e</code></p>',
  '<p><span style="color: red">Now <strong>or</strong> never</span> <kbd>Ctrl</kbd></p>',
  '<p><font color="red" face="Arial">Old</font></p>',
  '<p><a name="top"></a>Start</p><p><a target="_blank" rel="noopener noreferrer" href="https://noce.it/">a</a></p>',
  '<p><a target="_blank" rel="noopener noreferrer" href="mailto:info@noce.it">Write to us</a></p>',
  '<p><strong style="color: red">a</strong> <ins>b</ins></p><ul type="square"><li>a</li></ul>',
  '<p><a target="_blank" rel="noopener noreferrer" href="https://noce.it/" style="color: red"><code>a</code></a></p>',
  '<ol start="3" type="a"><li>Three<ul><li>Deeper</li></ul></li><li>Four</li></ol>',
  '<p>a<img src="https://noce.it/a.png" alt="A" width="300" style="float: left">b<br style="clear: both">c</p>',
  '<table border="1" style="width: 50%"><caption>Prices</caption><tbody><tr><th>A</th><th>B</th></tr>' +
    '<tr><td style="background-color: yellow" colspan="2">1</td></tr></tbody></table>',
  '<pre><code class="language-css">a {\n  b: c;\n}</code></pre>',
  '<pre>a  <strong>b</strong><br>  c</pre>',
  '<div dir="rtl">Line</div><div style="color: red"><h3>In a box</h3><p>a&nbsp; b</p></div><hr>',
  '<blockquote><p>Said</p></blockquote><dl><dt>Word</dt><dd>Meaning</dd></dl>',
  '<p>a<br><br></p><p><strong>b<br><br></strong></p>',
])('%s is unchanged after parsing and serialising', (markup) => {
  // Assigning `cssText` to itself makes the DOM write each style in its own form, so `color: red`
  // and `color: red;` compare as equal. `isEqualNode` also ignores the order of attributes.
  const shown = (html: string) => {
    const page = document.createElement('div');
    page.innerHTML = html;
    page.querySelectorAll<HTMLElement>('[style]').forEach((element) => (element.style.cssText += ''));
    return page;
  };
  // On a mismatch, `||` passes the rewritten HTML to `expect` instead of `false`, so the failure
  // message shows it.
  expect(shown(rewrite(markup)).isEqualNode(shown(markup)) || rewrite(markup)).toBe(true);
});

// These results are compared as exact strings, down to the `;` after a rewritten style. In the
// table with `<col width="90">`, two columns are declared but the first row has one cell, so the
// width goes to the second row, where `90` becomes `90px`. In the next table, the rows are one and
// two columns wide, so the first row gets one more cell.
it.each([
  ['<p><a id="here">Words</a></p>', '<p><a name="here"></a>Words</p>'],
  ['<p><span style="text-decoration: underline">a</span></p>', '<p><u>a</u></p>'],
  [
    '<p><b>a<span style="font-weight: normal;">b</span></b></p>',
    '<p><strong>a</strong><span style="font-weight: normal;">b</span></p>',
  ],
  ['<pre class="language-js">a<br>b</pre>', '<pre><code class="language-js">a\nb</code></pre>'],
  ['<ul><li><p>a</p></li></ul>', '<ul><li>a</li></ul>'],
  [
    'a<br><div>b<br></div><br><ul><li>c<p>d</p></li></ul>',
    '<div>a</div><div>b</div><div><br></div><ul><li><div>c</div><p>d</p></li></ul>',
  ],
  [
    '<table><colgroup><col width="90"><col></colgroup><tr><td colspan="2">a</td></tr><tr><td>b</td><td>c</td></tr></table>',
    '<table><tbody><tr><td colspan="2">a</td></tr><tr><td style="width: 90px;">b</td><td>c</td></tr></tbody></table>',
  ],
  [
    '<table><tr><td>a</td></tr><tr><td>b</td><td>c</td></tr></table>',
    '<table><tbody><tr><td>a</td><td><br></td></tr><tr><td>b</td><td>c</td></tr></tbody></table>',
  ],
  // Browsers lay out every column of a `colspan`, so the number has to be limited.
  [
    '<table><tr><td colspan="9000000">a</td></tr></table>',
    '<table><tbody><tr><td colspan="1000">a</td></tr></tbody></table>',
  ],
  ['<p onclick="alert(1)">a</p><a href="java&#10;script:alert(1)">b</a>', '<p>a</p><div>b</div>'],
])('%s becomes %s', (markup, written) => {
  expect(rewrite(markup)).toBe(written);
});

// `\s` also matches a non-breaking space and a `hardBreak` is no content, so the second text is
// blank. A table is excluded by its type name, even with a single empty cell.
it.each([
  ['', true],
  ['<p></p><p>&nbsp;<br></p><ul><li></li></ul>', true],
  ['<p><img src="https://noce.it/a.png"></p>', false],
  ['<table><tr><td></td></tr></table>', false],
  ['<hr>', false],
])('"%s" is blank: %s', (markup, isNothing) => {
  expect(rewrite(markup) === '').toBe(isNothing);
});
