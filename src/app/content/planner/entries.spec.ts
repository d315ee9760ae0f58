/*
 * Tests how events are spread over days, labelled, sorted and coloured. Each case passes through
 * `entriesOf` first, and the resulting entries are then given to `entriesWithin` and `timesOf`.
 */
import type { PlannerEvent } from '../../../contract/planner';
import { entriesOf, entriesWithin, timesOf } from './entries';

/**
 * Takes day and time within March 2026: "10 09:05" becomes "2026-03-10 09:05:00". An empty end
 * stays empty, which stands for an event without an end.
 */
const event = (start: string, end = '', title = 'Fiera'): PlannerEvent => ({
  id: 1,
  objid: 1,
  objname: '',
  title,
  descr: '',
  start: `2026-03-${start}:00`,
  end: end && `2026-03-${end}:00`,
  allday: '0',
  event: '',
  author: '1',
  edit: '0',
});

// An event from 22:00 to midnight falls on day 10 alone, yet its times name both dates, since the
// label uses the real end and not the one that is a millisecond earlier.
it.each([
  { start: '10 09:05', end: '10 10:30', days: [10], times: '9:05 – 10:30' },
  { start: '10 09:05', days: [10], times: '9:05' },
  { start: '10 09:05', end: '09 10:30', days: [10], times: '9:05' },
  { start: '10 22:00', end: '11 00:00', days: [10], times: '10 mar, 22:00 – 11 mar, 0:00' },
  { start: '10 22:00', end: '11 02:00', days: [10, 11], times: '10 mar, 22:00 – 11 mar, 2:00' },
  { start: '10 00:00', end: '10 00:00', days: [10], isLong: true, times: '0:00' },
  { start: '10 00:00', end: '10 04:30', days: [10], times: '0:00 – 4:30' },
  {
    start: '10 09:00',
    end: '12 18:00',
    days: [10, 11, 12],
    isLong: true,
    times: '10 mar, 9:00 – 12 mar, 18:00',
  },
  // Daylight saving time begins, so this whole day has 23 hours.
  { start: '29 00:00', end: '30 00:00', days: [29], isLong: true, times: '29 mar, 0:00 – 30 mar, 0:00' },
  { start: '10 09:05', end: '10 16:30', days: [10], lang: 'en' as const, times: '9:05 AM – 4:30 PM' },
])('$start to $end falls on $days', ({ start, end, days, isLong = false, lang = 'it' as const, times }) => {
  const entries = entriesOf([event(start, end)], '');
  // Months count from 0, so 2 is March.
  const isOn = (day: number) =>
    entriesWithin(entries, new Date(2026, 2, day), new Date(2026, 2, day, 23, 59, 59)).length > 0;
  // All days of the month are tried, so an event that shows up on one day too many fails as well.
  expect(Array.from({ length: 31 }, (_, index) => index + 1).filter(isOn)).toEqual(days);
  expect(entries[0].allDay).toBe(isLong);
  expect(timesOf(entries[0], lang)).toBe(times);
});

it('sorts events by start, and colours them in the order of the service', () => {
  const entries = entriesOf(
    [
      event('12 08:00', '', 'first'),
      event('10 08:00', '', 'second'),
      event('10 08:00', '', ''),
      { ...event('10 08:00'), start: '0000-00-00 00:00:00' },
      event('09 08:00', '', 'fifth'),
      event('11 08:00', '', 'sixth'),
    ],
    'Senza titolo',
  );
  // The colour number follows the position in the input: "sixth" has index 5, and 5 % 5 + 1 is 1.
  // The event with the zero date is dropped only after colours are given out, so "fifth" still
  // gets 5. Events with the same start keep their input order.
  expect(entries.map(({ title, colour }) => `${title} ${/\d/.exec(colour)}`)).toEqual([
    'fifth 5',
    'second 2',
    'Senza titolo 3',
    'sixth 1',
    'first 1',
  ]);
});
