/*
 * Checks the text of `formatStep` in English and Italian, including the inputs that must give an
 * empty one.
 */
import { formatStep } from './rhythm';

// Step '3' is converted to a number. Step 1 isn't a weekday name and YEARLY has no unit, so both
// give ''.
it.each([
  { repeats: 'DAILY', step: 1, en: 'day', it: 'giorno' },
  { repeats: 'DAILY', step: '3', en: '3 days', it: '3 giorni' },
  { repeats: 'WEEKLY', step: 2, en: '2 weeks', it: '2 settimane' },
  { repeats: 'MONTHLY', step: 1, en: 'month', it: 'mese' },
  { repeats: 'MONTHLY', step: 12, en: '12 months', it: '12 mesi' },
  { repeats: 'WEEKDAYS', step: 'monday', en: 'Monday', it: 'lunedì' },
  { repeats: 'WEEKDAYS', step: 'sunday', en: 'Sunday', it: 'domenica' },
  { repeats: 'WEEKDAYS', step: 1, en: '', it: '' },
  { repeats: 'YEARLY', step: 1, en: '', it: '' },
])('formats $repeats with step $step as "$en"', ({ repeats, step, en, it }) => {
  expect([formatStep(repeats, step, 'en'), formatStep(repeats, step, 'it')]).toEqual([en, it]);
});
