/*
 * Writes a PDF directly as text. `pdf` numbers the objects, joins them and appends a table of
 * their offsets, while `draw` produces the text commands of one page.
 */
import type { Page } from './first-data/papers';

const TITLE_SIZE = 24;
const TITLE_WIDTH = 950;
const LETTERS_PER_LINE = 84;

/** Creates a PDF file. Long titles get a smaller font, so that each fits on one line. */
export function pdf(pages: readonly Page[]): Buffer {
  // Objects 1 to 3 are catalogue, page tree and font. Pages therefore start at 4, each followed by
  // its content: three pages get 4, 6 and 8, with contents 5, 7 and 9.
  const ids = pages.map((_, index) => 4 + 2 * index);
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Kids[${ids.map((id) => `${id} 0 R`).join(' ')}]/Count ${pages.length}>>`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica/Encoding/WinAnsiEncoding>>',
    ...pages.flatMap((page, index) => {
      const drawn = draw(page);
      return [
        `<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents ${ids[index] + 1} 0 R/Resources<</Font<</F 3 0 R>>>>>>`,
        `<</Length ${drawn.length}>>\nstream\n${drawn}\nendstream`,
      ];
    }),
  ].map((object, index) => `${index + 1} 0 obj\n${object}\nendobj\n`);

  const start = '%PDF-1.4\n';
  // These offsets count characters. They hold as byte offsets because `latin1` writes one byte for
  // each character.
  const places = objects.map((_, index) => (start + objects.slice(0, index).join('')).length);
  const table = places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('');
  const body = start + objects.join('');
  const size = objects.length + 1;
  const end = `xref\n0 ${size}\n0000000000 65535 f \n${table}trailer<</Size ${size}/Root 1 0 R>>\nstartxref\n${body.length}\n%%EOF`;
  return Buffer.from(body + end, 'latin1');
}

function draw({ title, text }: Page): string {
  // Up to 39 letters keep the full size, as 950 / 39 is just above 24. A title of 50 letters gets
  // size 19.
  const size = Math.min(TITLE_SIZE, TITLE_WIDTH / title.length);
  const lines = text.flatMap((paragraph) => [...wrapped(paragraph), '']);
  const below = lines.map((line) => `(${letters(line)}) Tj T*`).join('\n');
  return `BT /F ${size} Tf 56 760 Td (${letters(title)}) Tj /F 12 Tf 18 TL 0 -44 Td\n${below} ET`;
}

const wrapped = (paragraph: string): string[] =>
  paragraph.match(new RegExp(`.{1,${LETTERS_PER_LINE}}(?= |$)`, 'g'))!.map((line) => line.trim());

/** Encodes text for the PDF. Its encoding is Latin-1 except for a few characters, such as the apostrophe. */
const letters = (text: string): string => text.replaceAll('’', '\x92').replace(/[\\()]/g, '\\$&');
