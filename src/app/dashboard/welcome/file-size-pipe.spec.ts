/*
 * Checks `fileSize` with numbers, numeric text and unusable input, including its optional decimals
 * and unit.
 */
import { fileSize } from './file-size-pipe';

it('writes sizes in the largest unit that they fill', () => {
  expect(fileSize(0, 0)).toBe('0 bytes');
  expect(fileSize(1023)).toBe('1023.00 bytes');
  // The service may send figures as text.
  expect(fileSize('2048', 0)).toBe('2 KB');
  // 1536 / 1024 = 1.5, which rounds up to 2 without decimals.
  expect(fileSize(1536, 0)).toBe('2 KB');
  expect(fileSize(1024 ** 6, 0)).toBe('1024 PB');
  expect(fileSize(2048, 1, false)).toBe('2.0');
  expect([null, 'abc', Infinity].map((value) => fileSize(value))).toEqual(['?', '?', '?']);
});
