/*
 * Checks file name and title together: a blank title takes over the completed file name, extension
 * included, whereas a blank file name stays empty and leaves the title "Bagno" alone.
 */
import { settledWords } from './settled-words';

it.each([
  { type: 'internal', name: 'Pianta', title: 'Bagno', saved: ['Pianta.dwg', 'Bagno'] },
  { type: 'internal', name: 'Pianta 12.03 ', title: ' ', saved: ['Pianta 12.03.dwg', 'Pianta 12.03.dwg'] },
  { type: 'internal', name: 'Pianta.pdf', title: 'Bagno', saved: ['Pianta.pdf', 'Bagno'] },
  { type: 'internal', name: ' ', title: 'Bagno', saved: ['', 'Bagno'] },
  { type: 'weblink', name: 'Listino', title: '', saved: ['Listino', 'Listino'] },
] as const)('"bozza.dwg" ($type), now "$name", titled "$title": $saved', ({ type, name, title, saved }) => {
  const words = settledWords(type, { filename: name, title, description: '' }, 'bozza.dwg');
  expect([words.filename, words.title]).toEqual(saved);
});
