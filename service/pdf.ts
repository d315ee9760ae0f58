const FULL_SIZE = 24;
const WIDTH = 950;

/** One page that says the text, in letters as large as fit on a line. */
export function pdfSaying(text: string): Buffer {
  // The font's encoding is Latin-1 but for a few signs, the apostrophe among them.
  const letters = text.replaceAll('’', '\x92').replace(/[\\()]/g, '\\$&');
  const page = `BT /F ${Math.min(FULL_SIZE, WIDTH / text.length)} Tf 56 760 Td (${letters}) Tj ET`;
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>>',
    `<</Length ${page.length}>>\nstream\n${page}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica/Encoding/WinAnsiEncoding>>',
  ].map((object, index) => `${index + 1} 0 obj\n${object}\nendobj\n`);

  const start = '%PDF-1.4\n';
  const places = objects.map((_, index) => (start + objects.slice(0, index).join('')).length);
  const table = places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('');
  const body = start + objects.join('');
  const end = `xref\n0 6\n0000000000 65535 f \n${table}trailer<</Size 6/Root 1 0 R>>\nstartxref\n${body.length}\n%%EOF`;
  return Buffer.from(body + end, 'latin1');
}
