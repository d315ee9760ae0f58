/*
 * Checks how a title, a file name and a content type combine into the name of a saved file,
 * including unusable characters, missing parts and excessive length.
 */
import { savedName } from './saved-name';

// In the last row, "è" takes two bytes in UTF-8, so the limit of 230 bytes leaves 115 of 300
// characters, before ".odt" is added.
it.each([
  { title: 'Il lago', filename: 'IMG_1.JPG', type: 'image/jpeg', name: 'Il lago.jpg' },
  { title: 'Il lago.JPEG', filename: '', type: 'image/jpeg', name: 'Il lago.jpeg' },
  { title: '', filename: 'Listino.PDF', type: 'application/octet-stream', name: 'Listino.pdf' },
  { title: 'Verbale 12.03', filename: 'Verbale 12.03', type: 'application/pdf', name: 'Verbale 12.03.pdf' },
  { title: '.env', filename: '.env', type: 'application/octet-stream', name: 'env' },
  { title: ' ', filename: '', type: 'text/plain;charset=utf-8', name: 'downloaded-file.txt' },
  { title: 'Modello', filename: '', type: 'application/octet-stream', name: 'Modello' },
  { title: '../A/B: "due"?\n', filename: 'a.odt', type: '', name: 'A B due.odt' },
  { title: 'è'.repeat(300), filename: 'a.odt', type: '', name: `${'è'.repeat(115)}.odt` },
])('the file "$filename" with the title "$title" is saved as "$name"', ({ title, filename, type, name }) => {
  expect(savedName({ title, filename }, type)).toBe(name);
});
