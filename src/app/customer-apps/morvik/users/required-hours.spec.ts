/*
 * Pins down the arithmetic and the text formats of the required hours. The first table checks
 * remainingOf against a fixed working time, the second checks that writtenLike keeps to the format
 * of the value it was given, and the last test covers remainingText.
 */
import type { MorvikUserDay } from '../../../../contract/morvik';
import { remainingOf, remainingText, writtenLike } from './required-hours';

const WORKED = 8 * 3600 + 20 * 60;

const timeOf = (typed: string) => {
  const [hours, minutes] = typed.split(':');
  return { hours, minutes };
};

// 9:00 is 32,400 seconds and 8:20 is 30,000, which leaves 2,400. Exactly 8:20 leaves nothing and
// is refused like a missing time.
it.each([
  { typed: '9:0', is: 2400 },
  { typed: '12:59', is: 16_740 },
  { typed: ' 8 :21', is: 60 },
  { typed: '8:20', is: 'MORVIK.NO_TIME' },
  { typed: '8:0', is: 'MORVIK.NO_TIME' },
  { typed: '13:0', is: 'MORVIK.TOO_MANY_HOURS' },
  { typed: '9:60', is: 'MORVIK.TOO_MANY_MINUTES' },
  { typed: ':30', is: 'MORVIK.NO_TIME' },
  { typed: '9:', is: 'MORVIK.NO_TIME' },
  { typed: '-9:0', is: 'MORVIK.NO_TIME' },
  { typed: '9.5:0', is: 'MORVIK.NO_TIME' },
  { typed: '1e1:0', is: 'MORVIK.NO_TIME' },
])('of 8:20 worked, "$typed" required leaves $is', ({ typed, is }) => {
  const result = remainingOf(timeOf(typed), WORKED);
  expect('problem' in result ? result.problem : result.remaining).toBe(is);
});

// From 480 for 8:00, a unit of 60 seconds follows, so 9:05 (32,700 seconds) becomes 545. Zero
// gives no unit and falls back to text.
it.each([
  { known: '8:00', unchanged: '8:00', typed: '9:05' },
  { known: '08:00', unchanged: '08:00', typed: '09:05' },
  { known: '8:00:00', unchanged: '8:00:00', typed: '9:05:00' },
  { known: 28_800, unchanged: 28_800, typed: 32_700 },
  { known: '480', unchanged: '480', typed: '545' },
  { known: 0, unchanged: 0, typed: '9:05' },
  { known: 'otto ore', unchanged: 'otto ore', typed: '9:05' },
  { known: undefined, unchanged: '8:00', typed: '9:05' },
])('sends required hours in the format of $known', ({ known, unchanged, typed }) => {
  const day = { workingDuration: known, workingDuration_hour: 8, workingDuration_minute: '00' };
  const written = (text: string) => writtenLike(day as MorvikUserDay, timeOf(text));
  expect([written('8:0'), written(' 9:5')]).toEqual([unchanged, typed]);
});

it('formats the remaining time in hours and minutes, and in seconds below a minute', () => {
  expect([2400, 45, 3660].map(remainingText)).toEqual(['0:40:00', '0:0:45', '1:1:00']);
});
