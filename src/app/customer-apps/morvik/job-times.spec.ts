/*
 * Pins down both duration formats, including the switch from seconds to minutes at exactly 60.
 */
import { formatDuration, formatLength } from './job-times';

describe('formatDuration', () => {
  const cases = [
    [0, 'en', '0.00 sec'],
    [45, 'en', '45.00 sec'],
    [59, 'it', '59,00 sec'],
    [60, 'en', '1.00 min'],
    [150, 'it', '2,50 min'],
    [86_400, 'en', '1440.00 min'],
  ] as const;

  for (const [seconds, lang, shown] of cases) {
    it(`shows ${seconds} seconds as "${shown}"`, () => {
      expect(formatDuration(seconds, lang)).toBe(shown);
    });
  }
});

// 30,000 seconds are 8 full hours and 20 minutes. Hours aren't padded and may exceed 99.
it('formatLength uses the format of the server', () => {
  expect([59, 30_000, 360_061].map(formatLength)).toEqual(['0:00:59', '8:20:00', '100:01:01']);
});
