/*
 * Checks `fileSize` without further arguments: whole numbers, a unit step at 1024, and "?" for
 * unusable input.
 */
import { fileSize } from './file-size';

it('writes sizes in the largest unit that they fill', () => {
  expect(fileSize(0)).toBe('0 bytes');
  expect(fileSize(1023)).toBe('1023 bytes');
  // The service may send figures as text.
  expect(fileSize('2048')).toBe('2 KB');
  expect(fileSize(1536)).toBe('2 KB');
  // PB is the last unit, so the number itself grows to 1024.
  expect(fileSize(1024 ** 6)).toBe('1024 PB');
  expect([null, 'abc', Infinity].map((value) => fileSize(value))).toEqual(['?', '?', '?']);
});
