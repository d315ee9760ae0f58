import { formatAge, formatDay, formatFieldDate, formatMoment, readTime, shortDate } from './dates';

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

it.each([
  { written: '2021-03-29 00:10:00', it: 'oggi, 00:10', en: 'today, 12:10 AM' },
  { written: '2021-03-29 12:00:20', it: 'oggi, 12:00', en: 'today, 12:00 PM' },
  // The clocks were put forward on that day: it had 23 hours.
  { written: '2021-03-28 00:05:00', it: 'ieri, 00:05', en: 'yesterday, 12:05 AM' },
  { written: '2021-03-27 23:59:00', it: '27/03/2021', en: '27/03/2021' },
])('at noon of 29 March 2021, $written is told as $en', ({ written, it, en }) => {
  const noon = readTime('2021-03-29 12:00:00').getTime();
  const told = (lang: 'it' | 'en') => formatMoment(readTime(written), lang, noon).replace('\u202f', ' ');
  expect([told('it'), told('en')]).toEqual([it, en]);
});

it.each([
  { written: '2021-09-05 14:30:00', it: '14:30 dom 05 set 2021', en: '2:30 PM Sun 05 Sep 2021' },
  { written: '', it: '', en: '' },
  { written: '0000-00-00 00:00:00', it: '', en: '' },
])('"$written" in short is "$en"', ({ written, it, en }) => {
  const told = (lang: 'it' | 'en') => {
    const date = shortDate(written, lang);
    return date ? `${date.time} ${date.weekday} ${date.day} ${date.month} ${date.year}` : '';
  };
  expect([told('it'), told('en').replace('\u202f', ' ')]).toEqual([it, en]);
});
