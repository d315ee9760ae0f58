import { formatAge, formatDay, formatFieldDate, readTime } from './dates';

it.each([
  { lang: 'it', day: 'lunedì 5 luglio 2021', field: '05-luglio-2021' },
  { lang: 'en', day: 'Monday 5 July 2021', field: '05-July-2021' },
] as const)('writes dates in $lang', ({ lang, day, field }) => {
  const date = readTime('2021-07-05 23:30:00');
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
  const noon = readTime('2021-07-05 12:00:00').getTime();
  const date = readTime(written);
  expect([formatAge(date, 'it', noon), formatAge(date, 'en', noon)]).toEqual([it, en]);
});
