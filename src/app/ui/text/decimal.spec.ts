/*
 * Checks that reading and writing decimals agree. A separator followed by exactly three digits is
 * ambiguous if one to three digits, not starting with 0, precede it.
 */
import { bothReadings, readDecimal, writeDecimal } from './decimal';

// '1.2500' has four decimals and is clear, but '1.250' could be 1250 or 1.25.
it.each([
  ['12,50', 12.5],
  ['12.50', 12.5],
  [' 12 ', 12],
  ['1250', 1250],
  [',5', 0.5],
  ['12,', 12],
  ['0,125', 0.125],
  ['1.2500', 1.25],
  ['1.250', undefined],
  ['12,5,0', undefined],
  ['1.250,00', undefined],
  ['-3', undefined],
  ['1e3', undefined],
  ['.', undefined],
  ['', undefined],
])('reads "%s" as %s', (text, number) => {
  expect(readDecimal(text)).toBe(number);
});

it('returns both values of a number with three digits after its separator', () => {
  expect(['1.250', '12,555', '0.125', '12,50'].map(bothReadings)).toEqual([
    [1250, 1.25],
    [12555, 12.555],
    undefined,
    undefined,
  ]);
});

// 1.125 would be written as '1,125', which is ambiguous, so `writeDecimal` formats it again with
// four decimals: '1,1250'.
it.each([
  [12.5, 'it', 2, '12,50'],
  ['12.5', 'en', 2, '12.50'],
  [12500, 'it', undefined, '12500'],
  [0.125, 'it', undefined, '0,125'],
  [1.125, 'it', undefined, '1,1250'],
  [0, 'en', undefined, '0'],
  [undefined, 'it', 2, ''],
] as const)('writes %s in "%s" so that it is read again', (number, lang, digits, text) => {
  expect(writeDecimal(number, lang, digits)).toBe(text);
  expect(readDecimal(text)).toBe(number === undefined ? undefined : Number(number));
});
