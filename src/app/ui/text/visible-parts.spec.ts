/*
 * Checks how formatted texts are reduced to what readers see. The table passes pairs of markup to
 * `isSame` with `withoutFormatting` as the conversion, so formatting, line breaks and tokens must
 * vanish while words, pictures and link addresses still count. The last test reads the text of
 * `visibleParts` directly, before its line breaks become spaces.
 */
import { isSame } from '../../core/beside-others';
import { visibleParts, withoutFormatting } from './visible-parts';

const picture = (src: string, alt = '') => `<p>Noce</p><p><img src="${src}" alt="${alt}"></p>`;
const link = (address: string) => `<p><a href="${address}">Noce</a></p>`;
/**
 * `signed` ends in an open parameter: rows append 1 or 2 to get two addresses of one file that
 * differ only in their query.
 */
const [file, signed] = ['https://legno.example/a.png', 'https://legno.example/a.png?X-Amz-Date='];

it.each([
  { what: 'bold text', one: '<p>Noce e faggio</p>', other: '<h2>Noce e <b>faggio</b></h2>', same: true },
  {
    what: 'line breaks of the HTML',
    one: '<p>Noce</p><p>A</p>',
    other: '<p>Noce</p>\n<p>A</p>\n',
    same: true,
  },
  { what: 'a paragraph around the text', one: 'Noce<p>A</p>', other: '<p>Noce</p><p>A</p>', same: true },
  { what: 'the token of a picture', one: picture(`${signed}1`), other: picture(`${signed}2`), same: true },
  { what: 'the token of a link', one: link(`${signed}1`), other: link(`${signed}2`), same: true },
  { what: 'a word', one: '<p>Noce</p>', other: '<p>Rovere</p>', same: false },
  { what: 'an added picture', one: '<p>Noce</p>', other: picture(file), same: false },
  { what: 'another picture', one: picture(file), other: picture('https://legno.example/b.png'), same: false },
  { what: "a picture's description", one: picture(file), other: picture(file, 'Anta'), same: false },
  { what: 'the address of a link', one: link(file), other: link('https://legno.example/b.png'), same: false },
])('two texts that differ in $what are the same to readers: $same', ({ one, other, same }) => {
  expect(isSame(one, other, withoutFormatting)).toBe(same);
});

it('tells where a link leads, unless its text says so already', () => {
  const markup = `${link(file)}<p>Da <a href="https://legno.example/">legno.example</a></p><ul><li><a href="#uno">1</a></li><li>2</li></ul>`;
  expect(visibleParts(markup).text).toBe(`Noce (${file})\nDa legno.example\n1\n2`);
});
