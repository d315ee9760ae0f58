import { settledWords } from './settled-words';

it.each([
  { type: 'internal', name: 'Pianta', title: 'Bagno', saved: ['Pianta.dwg', 'Bagno'] },
  { type: 'internal', name: 'Pianta 12.03 ', title: 'Bagno', saved: ['Pianta 12.03.dwg', 'Bagno'] },
  { type: 'internal', name: 'Pianta.pdf', title: 'Bagno', saved: ['Pianta.pdf', 'Bagno'] },
  { type: 'internal', name: 'Pianta', title: 'bozza.dwg', saved: ['Pianta.dwg', 'Pianta.dwg'] },
  { type: 'weblink', name: 'Listino', title: 'Viti', saved: ['Listino', 'Viti'] },
] as const)('"bozza.dwg" ($type), now "$name", titled "$title": $saved', ({ type, name, title, saved }) => {
  const before = { title, description: '', filename: 'bozza.dwg' };
  const { filename, title: called } = settledWords(type, before, { ...before, filename: name });
  expect([filename, called]).toEqual(saved);
});
