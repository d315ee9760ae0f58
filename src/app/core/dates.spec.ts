/*
 * Checks the date functions mainly with tables, in which a row holds an input and what is expected
 * from it. A fixed `now` or `since` is passed where a function takes one, while `readBirthday` and
 * the completion of two-digit years use the real clock. Many checks get their dates from
 * `readTime`, so a mistake there shows up in several tables at once. One group repeats its cases
 * in three time zones.
 */
import {
  clockIn,
  dateParts,
  formatAge,
  formatClock,
  formatDateTime,
  formatDay,
  formatDayTime,
  formatFieldDate,
  formatMoment,
  formatPunctually,
  getDateString,
  hasDateExceeded,
  readClock,
  readBirthday,
  readDay,
  readPeriod,
  readTime,
  timeIn,
  writePeriod,
} from './dates';

it.each([
  { lang: 'it', day: 'lunedì 5 luglio 2021', field: '05 luglio 2021' },
  { lang: 'en', day: 'Monday 5 July 2021', field: '05 July 2021' },
] as const)('writes dates in $lang', ({ lang, day, field }) => {
  const date = readTime('2021-07-05 23:30:00');
  // Whether English has a comma after the weekday depends on the locale data of the runtime.
  expect(formatDay(date, lang).replace(',', '')).toBe(day);
  expect(formatFieldDate(date, lang)).toBe(field);
});

it.each([
  { written: '2021-07-05 12:00:30', it: 'ora', en: 'now' },
  { written: '2021-07-05 11:59:01', it: 'ora', en: 'now' },
  { written: '2021-07-05 11:56:30', it: '3 minuti fa', en: '3 minutes ago' },
  { written: '2021-07-04 11:00:00', it: '1 giorno fa', en: '1 day ago' },
  { written: '2019-07-05 11:00:00', it: '2 anni fa', en: '2 years ago' },
])('at noon of 5 July 2021, $written was $en', ({ written, it, en }) => {
  // Ages are rounded down: 11:56:30 is 210 seconds before noon, which gives 3 minutes. 59 seconds,
  // or a time 30 seconds ahead, reach no unit and become "now".
  const noon = readTime('2021-07-05 12:00:00').getTime();
  const date = readTime(written);
  expect([formatAge(date, 'it', noon), formatAge(date, 'en', noon)]).toEqual([it, en]);
});

// Days are counted between midnights and rounded: the 23 hours from 28 to 29 March are 0.96 days,
// so 1. `formatMoment` shows 30 March as today, but `formatPunctually` as tomorrow, hence the
// separate `punctually`.
it.each([
  { written: '2021-03-29 00:10:00', it: 'oggi, 00:10', en: 'today, 12:10 AM' },
  { written: '2021-03-29 12:00:20', it: 'oggi, 12:00', en: 'today, 12:00 PM' },
  // This day had only 23 hours, since daylight saving time began.
  { written: '2021-03-28 00:05:00', it: 'ieri, 00:05', en: 'yesterday, 12:05 AM' },
  { written: '2021-03-27 23:59:00', it: '27 mar 2021', en: '27 Mar 2021', punctually: '27 mar 2021, 23:59' },
  { written: '2021-03-30 00:05:00', it: 'oggi, 00:05', en: 'today, 12:05 AM', punctually: 'domani, 00:05' },
])('at noon of 29 March 2021, $written is shown as $en', ({ written, it, en, punctually = it }) => {
  const noon = readTime('2021-03-29 12:00:00').getTime();
  // Newer locale data puts a narrow no-break space before AM and PM.
  const momentIn = (lang: 'it' | 'en') => formatMoment(readTime(written), lang, noon).replace('\u202f', ' ');
  expect([momentIn('it'), momentIn('en')]).toEqual([it, en]);
  expect(formatPunctually(written, 'it', noon)).toBe(punctually);
});

// The timestamp is 12:30 UTC, so its rows need a process zone two hours ahead of UTC in September.
// Rows without `weekday` expect an invalid date.
it.each([
  { written: '2021-09-05 14:30:00', it: '05 set 2021, 14:30', en: '05 Sep 2021, 2:30 PM', weekday: 'Sun' },
  { written: 1630845000000, it: '05 set 2021, 14:30', en: '05 Sep 2021, 2:30 PM', weekday: 'Sun' },
  { written: '1630845000000', it: '05 set 2021, 14:30', en: '05 Sep 2021, 2:30 PM', weekday: 'Sun' },
  { written: '', it: '', en: '' },
  { written: '0000-00-00 00:00:00', it: '', en: '' },
])('"$written" in short is "$en"', ({ written, it, en, weekday }) => {
  const date = readTime(written);
  expect(formatDateTime(date, 'it')).toBe(it);
  expect(formatDateTime(date, 'en').replace('\u202f', ' ')).toBe(en);
  expect(dateParts(date, 'en')?.weekday).toBe(weekday);
  expect(formatDayTime(date, 'en').slice(0, 3)).toBe(weekday ?? '');
});

// An impossible day such as 30 February rolls over into March, and is rejected because its parts
// no longer match. In "mar 5 lug" both words name a month, and the last one wins.
it.each([
  { typed: '24/12/2021', read: '24 December 2021' },
  { typed: ' 5.7.22 ', read: '05 July 2022' },
  { typed: '5-luglio-2022', read: '05 July 2022' },
  { typed: 'mar 5 lug', read: '05 July 2022' },
  { typed: 'December 24th, 2021', read: '24 December 2021' },
  { typed: '2021-12-24', read: '24 December 2021' },
  { typed: '5/7/85', read: '05 July 1985' },
  // Without a year, the date is today or the next such day, even if that is in another year.
  { typed: '24/12', read: '24 December 2021' },
  { typed: '23/12', read: '23 December 2022' },
  { typed: '29/2', read: '29 February 2024' },
  { typed: '30 febbraio', read: '' },
  { typed: '24/13/2021', read: '' },
  { typed: '24/12/202', read: '' },
  { typed: '24/12/2021 10', read: '' },
  { typed: '24', read: '' },
  { typed: 'dicembre', read: '' },
  { typed: '', read: '' },
])('typed on 24 December 2021, "$typed" is "$read"', ({ typed, read }) => {
  // The late hour matters: candidates are compared with the start of this day, so 24 December
  // still counts at 23:30.
  const date = readDay(typed, readTime('2021-12-24 23:30:00'));
  expect(date ? formatFieldDate(date, 'en') : '').toBe(read);
});

it.each([
  { typed: '7/3/1962', read: '07 March 1962' },
  { typed: '7/3/40', read: '07 March 1940' },
  { typed: '1962-03-07', read: '07 March 1962' },
  { typed: '7/3', read: '' },
  { typed: '7/3/2140', read: '' },
])('the birthday "$typed" is read as "$read"', ({ typed, read }) => {
  // "7/3" finds nothing, because `readBirthday` passes an invalid `since`, from which no year can
  // be counted. 2140 isn't moved back by a century, since it was typed with four digits.
  const date = readBirthday(typed);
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
])('the time "$typed" is read as $read', ({ typed, read }) => {
  // [9, 30] means 570 minutes. For "930" the pattern first tries 93 as the hour, fails on the
  // single digit left, and falls back to 9 and 30.
  expect(readClock(typed)).toBe(read && read[0] * 60 + read[1]);
});

describe.each(['America/New_York', 'Asia/Kolkata', 'Europe/Rome'])('for a reader in %s', (zone) => {
  // Dates and new formatters take their zone from `TZ`. It has to be restored after each case, or
  // later tests would run in this zone.
  beforeEach(() => vi.stubEnv('TZ', zone));
  afterEach(() => vi.unstubAllEnvs());

  it.each([
    { written: '2027-03-05 14:30:00', instant: '2027-03-05T13:30:00.000Z' },
    // Around the start of daylight saving time, in the service's time zone (28 March) and in New York (14 March).
    { written: '2027-03-28 01:30:00', instant: '2027-03-28T00:30:00.000Z' },
    { written: '2027-03-28 03:30:00', instant: '2027-03-28T01:30:00.000Z' },
    { written: '2027-03-14 08:30:00', instant: '2027-03-14T07:30:00.000Z' },
    { written: '2027-07-05T14:30:00+02:00', instant: '2027-07-05T12:30:00.000Z' },
  ])('$written is read as $instant, and saved as the same instant', ({ written, instant }) => {
    // "2027-03-28 01:30:00" needs both steps of `instantOf`: the offset at 01:30 UTC is 120
    // minutes, which leads to 23:30 UTC. There it is 60, which gives 00:30 UTC.
    expect(readTime(written).toISOString()).toBe(instant);
    const { start, end } = readPeriod(written, written);
    expect(writePeriod(start, end)).toEqual({ start: instant, end: instant });
  });

  it('whole days are the same days in every zone, and are saved unchanged', () => {
    const { start, end } = readPeriod('2027-07-05 00:00:00', '2027-07-07 00:00:00');
    expect([start, end].map((day) => formatFieldDate(day, 'it'))).toEqual([
      '05 luglio 2027',
      '07 luglio 2027',
    ]);
    // Midnight in the zone of the service, which is two hours ahead of UTC in July.
    expect(writePeriod(start, end)).toEqual({
      start: '2027-07-04T22:00:00.000Z',
      end: '2027-07-06T22:00:00.000Z',
    });
    // `Date` alone reads a bare day as midnight UTC, which is still 27 February in New York.
    // `readTime` appends a clock time to get local midnight.
    expect(formatFieldDate(readTime('1985-02-28'), 'it')).toBe('28 febbraio 1985');
    // A formatter that was cached in the zone of an earlier case could show February here.
    expect(formatFieldDate(readTime('1985-03-01'), 'it')).toBe('01 marzo 1985');
  });

  it('a time is converted to the clock of another zone and back', () => {
    // New York is four hours behind UTC by then, so the local fields say 9:30. `clock` itself is a
    // different instant, and `timeIn` needs the same zone to undo this.
    const clock = clockIn('America/New_York', new Date('2027-03-14T13:30:00Z'));
    expect(formatClock(clock, 'it')).toBe('9:30');
    expect(timeIn('America/New_York', clock).toISOString()).toBe('2027-03-14T13:30:00.000Z');
  });
});

it.each([
  { first: '2024-03-05T10:00', second: '2024-03-05T23:00', day: '2024-03-05', isOver: false },
  { first: '2023-12-31T23:59', second: '2024-01-01T00:00', day: '2023-12-31', isOver: true },
  { first: '2024-01-01T00:00', second: '2023-12-31T23:59', day: '2024-01-01', isOver: false },
])('at $second, the day of $first is over: $isOver', ({ first, second, day, isOver }) => {
  expect(getDateString(new Date(first))).toBe(day);
  // Only the calendar day counts: 13 hours later on 5 March isn't over, but one minute across New
  // Year is.
  expect(hasDateExceeded(new Date(first), new Date(second))).toBe(isOver);
});
