/*
 * Checks how a new name for "bozza.dwg" is completed, including that the "03" of a date isn't
 * taken for an extension and that links get none.
 */
import { settledName } from './settled-name';

it.each([
  { type: 'internal', name: 'Pianta', saved: 'Pianta.dwg' },
  { type: 'internal', name: 'Pianta 12.03 ', saved: 'Pianta 12.03.dwg' },
  { type: 'internal', name: 'Pianta.pdf', saved: 'Pianta.pdf' },
  { type: 'internal', name: ' ', saved: '' },
  { type: 'weblink', name: 'Listino', saved: 'Listino' },
] as const)('"bozza.dwg" ($type), now "$name": $saved', ({ type, name, saved }) => {
  expect(settledName(name, { type, filename: 'bozza.dwg' })).toBe(saved);
});
