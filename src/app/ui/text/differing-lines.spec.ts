/*
 * Puts each word on a line of its own and checks which lines `differingLines` keeps.
 */
import { differingLines } from './differing-lines';

// In the first case, the six known lines `a` to `f` become one '…'. The last has two lines, fewer
// than `LONG`, and stays whole.
it.each([
  { text: 'a b c d e f g', other: 'a b c d e f h', shown: '… g' },
  { text: 'x b c d e f y', other: 'a b c d e f', shown: 'x … y' },
  { text: 'a b c d e f', other: 'b a c d e f g', shown: 'a b c d e f' },
  { text: 'a b', other: 'a c', shown: 'a b' },
])('of the lines "$text", those that "$other" lacks are shown: "$shown"', ({ text, other, shown }) => {
  const lines = (words: string) => words.replaceAll(' ', '\n');
  expect(differingLines(lines(text), lines(other))).toBe(lines(shown));
});
