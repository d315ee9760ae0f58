import { BytesToXPipe } from './bytes-to-x-pipe';
import { fileSize } from './file-size';

it('writes sizes in the largest unit that they fill', () => {
  expect(fileSize(0)).toBe('0 bytes');
  expect(fileSize(1023)).toBe('1023 bytes');
  // The service may send the size as text.
  expect(fileSize('2048')).toBe('2 KB');
  expect(fileSize(1536)).toBe('2 KB');
  expect(fileSize(1024 ** 6)).toBe('1024 PB');
  expect([null, 'abc', Infinity].map((value) => fileSize(value))).toEqual(['?', '?', '?']);
});

it('the pipe writes sizes with a decimal, and "0" for none', () => {
  const { transform } = new BytesToXPipe();
  expect([500, 1536, '2048', 1024 ** 3].map((size) => transform(size))).toEqual([
    '500.0 bytes',
    '1.5 KB',
    '2.0 KB',
    '1.0 GB',
  ]);
  expect(transform(1536, 2)).toBe('1.50 KB');
  expect([0, '', 'abc', Infinity].map((size) => transform(size))).toEqual(['0', '0', '0', '0']);
});
