/*
 * Checks how typed text becomes a day or a time of day, including text that must be refused. The
 * clock that `readDay` compares with is passed in, so days without a year give the same result
 * whenever the tests run.
 */
import { formatFieldDate, readTime } from './dates';
import { readClock, readDay } from './typed-dates';

it.each([
  { typed: '24/12/2021', read: '24-December-2021' },
  { typed: ' 5.7.22 ', read: '05-July-2022' },
  { typed: '5-luglio-2022', read: '05-July-2022' },
  { typed: 'mar 5 lug', read: '05-July-2022' },
  { typed: 'December 24th, 2021', read: '24-December-2021' },
  { typed: '2021-12-24', read: '24-December-2021' },
  { typed: '5/7/85', read: '05-July-1985' },
  // What is past this year is meant for the next one.
  { typed: '24/12', read: '24-December-2021' },
  { typed: '23/12', read: '23-December-2022' },
  { typed: '29/2', read: '29-February-2024' },
  { typed: '30 febbraio', read: '' },
  { typed: '24/13/2021', read: '' },
  { typed: '24/12/202', read: '' },
  { typed: '24/12/2021 10', read: '' },
  { typed: '24', read: '' },
  { typed: 'dicembre', read: '' },
  { typed: '', read: '' },
])('typed on 24 December 2021, "$typed" is "$read"', ({ typed, read }) => {
  // Half an hour before midnight, "24/12" still means today, because `readDay` compares with the
  // start of the day. "29/2" skips 2022 and 2023, where the date would roll over into March.
  const date = readDay(typed, readTime('2021-12-24 23:30:00'));
  expect(date ? formatFieldDate(date, 'en') : '').toBe(read);
});

it.each([
  { typed: '9', read: [9, 0] },
  { typed: '9.30', read: [9, 30] },
  { typed: '930', read: [9, 30] },
  { typed: '1430', read: [14, 30] },
  { typed: '2:30 pm', read: [14, 30] },
  { typed: '2:30\u202fPM', read: [14, 30] },
  { typed: '14:30 PM', read: [14, 30] },
  { typed: '12 a.m.', read: [0, 0] },
  { typed: '12pm', read: [12, 0] },
  { typed: '24' },
  { typed: '9:75' },
  { typed: '9:3' },
  { typed: 'presto' },
  { typed: '' },
])('"$typed" is a time: $read', ({ typed, read }) => {
  // Rows without `read` expect `undefined`. "2:30 pm" gives (2 % 12 + 12) * 60 + 30 = 870.
  expect(readClock(typed)).toBe(read && read[0] * 60 + read[1]);
});
