/*
 * Checks `TruncatePipe` with a fixed window width, and the limits for titles by width. Below 600
 * pixels, a length above 15 is lowered to 15 unless `force` is set.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { TruncatePipe, getTruncateLimit } from './truncate-pipe';
import { WindowWidth } from './window-width';

const letters = 'abcdefghijklmnopqrstuvwxyz';

// A length of 0 or none means 10. 'wide' parses to NaN, and as no length is greater than NaN, the
// text stays whole. The emoji takes two UTF-16 units, so a cut at 1 moves to 2 to keep it whole;
// one dot follows, since the limit itself is still 1.
it.each([
  { text: 'Hello world', length: 5, shown: 'Hello...' },
  { text: 'Anna', length: 1, shown: 'A.' },
  { text: 'A', length: 1, shown: 'A' },
  { text: letters, length: undefined, shown: 'abcdefghij...' },
  { text: letters, length: 0, shown: 'abcdefghij...' },
  { text: letters, length: '25', shown: 'abcdefghijklmnopqrstuvwxy...' },
  { text: letters, length: 26, shown: letters },
  { text: letters, length: 'wide', shown: letters },
  { text: letters, length: 20, width: 599, shown: 'abcdefghijklmno...' },
  { text: letters, length: 20, width: 599, force: true, shown: 'abcdefghijklmnopqrst...' },
  { text: letters, length: 20, width: 600, shown: 'abcdefghijklmnopqrst...' },
  { text: '🎂 Festa', length: 1, shown: '🎂.' },
  { text: undefined, length: 5, shown: '' },
])('cuts "$text" at $length to "$shown"', ({ text, length, width = 1000, force, shown }) => {
  // The pipe has to be listed as a provider, since it is injected here rather than used in a
  // template.
  TestBed.configureTestingModule({
    providers: [TruncatePipe, { provide: WindowWidth, useValue: { value: signal(width) } }],
  });
  expect(TestBed.inject(TruncatePipe).transform(text, length, force)).toBe(shown);
});

it('the maximum length of titles depends on the width of the window', () => {
  const widths = [600, 601, 1299, 1300, 1301, 1599, 1600, 1900, 1901];
  expect(widths.map(getTruncateLimit)).toEqual([50, 25, 25, 50, 30, 30, 50, 50, 90]);
});
