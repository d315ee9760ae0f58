/*
 * Checks `fileSize`, which divides by 1024 until the number is below that or the units run out,
 * and the pipe, which adds a decimal and the reader's language.
 */
import { TestBed } from '@angular/core/testing';

import { Translations } from '../../startup/translations';
import { BytesToXPipe } from './bytes-to-x-pipe';
import { fileSize } from './file-size';

it('writes sizes in the largest unit that they fill', () => {
  expect(fileSize(0)).toBe('0 bytes');
  expect(fileSize(1023)).toBe('1023 bytes');
  // The service may send the size as text.
  expect(fileSize('2048')).toBe('2 KB');
  // 1536 / 1024 is 1.5, rounded to 2 as there are no decimals by default.
  expect(fileSize(1536)).toBe('2 KB');
  // PB is the last unit, so the number stays at 1024.
  expect(fileSize(1024 ** 6)).toBe('1024 PB');
  expect([null, 'abc', Infinity].map((value) => fileSize(value))).toEqual(['?', '?', '?']);
});

it('the pipe writes sizes with a decimal in the language of the reader, and "0" for none', async () => {
  // The pipe calls `inject` while it is created, which needs an injection context.
  const pipe = TestBed.runInInjectionContext(() => new BytesToXPipe());
  const written = (...sizes: unknown[]) => sizes.map((size) => pipe.transform(size));
  expect(written(1023, 1536, 1024 ** 3)).toEqual(['1023,0 bytes', '1,5 KB', '1,0 GB']);
  await TestBed.inject(Translations).use('en');
  // The same pipe follows the change, since `transform` reads `lang` on each call.
  expect(written(1023, 1536, '2048')).toEqual(['1023.0 bytes', '1.5 KB', '2.0 KB']);
  expect(pipe.transform(1536, 2)).toBe('1.50 KB');
  expect(written(0, '', 'abc', Infinity)).toEqual(['0', '0', '0', '0']);
});
