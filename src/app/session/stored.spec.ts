/*
 * Checks that `readStored` renames the key `words`, but not the same text inside a value, where
 * JSON escapes the quotes.
 */
import { readStored } from './stored';

it('finds what a former release has stored about a message whose response it has lost', () => {
  const sent = { content: 'Is "words": a key?' };
  sessionStorage.setItem('draft', JSON.stringify({ doubt: { words: sent, since: 3 } }));
  expect(readStored('draft', {}, sessionStorage)).toEqual({ doubt: { values: sent, since: 3 } });
});
