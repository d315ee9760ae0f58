/*
 * Checks that `decoded` replaces complete entities once, so "&amp;amp;" becomes "&amp;", and
 * leaves unknown ones, markup and white space alone.
 */
import { decoded } from './decoded';

it.each([
  ['R&#38;D &lt;b&gt; &#x27;x&#x27;', "R&D <b> 'x'"],
  ['  two\n\nlines &amp;amp; ', '  two\n\nlines &amp; '],
  ['Here&#10;there,&#32;everywhere', 'Here\nthere, everywhere'],
  ['Giorno&notte, Vino&degustazioni, a&notte; &lt', 'Giorno&notte, Vino&degustazioni, a&notte; &lt'],
  ['a <b>c</b> </body><script>d', 'a <b>c</b> </body><script>d'],
])('reads %j as text', (sent, read) => {
  expect(decoded(sent)).toBe(read);
});
