/*
 * Checks which extension decides the kind of a renamed file.
 */
import { fileKind, kindNamed } from './file-kinds';

// "03" is no known ending, so the uploaded `dwg` decides.
it.each([
  { filename: 'Pianta.PDF', like: 'a.pdf' },
  { filename: 'Pianta 12.03', like: 'a.dwg' },
])('"bozza.dwg", renamed to "$filename", looks like $like', ({ filename, like }) => {
  expect(fileKind({ type: 'internal', filename, extension: 'dwg' })).toBe(kindNamed(like));
});
