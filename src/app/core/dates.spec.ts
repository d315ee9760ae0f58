import { formatDay, formatFieldDate, readTime } from './dates';

it.each([
  { lang: 'it', day: 'lunedì 5 luglio 2021', field: '05-luglio-2021' },
  { lang: 'en', day: 'Monday 5 July 2021', field: '05-July-2021' },
] as const)('writes dates in $lang', ({ lang, day, field }) => {
  const date = readTime('2021-07-05 23:30:00');
  expect(formatDay(date, lang).replace(',', '')).toBe(day);
  expect(formatFieldDate(date, lang)).toBe(field);
});
