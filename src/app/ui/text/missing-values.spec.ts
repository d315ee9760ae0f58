/*
 * Collects formatters of several modules in one table and checks what they return for missing
 * values and for numbers that come as text. A missing amount, duration or time gives an empty
 * text, but a missing size gives '?'.
 */
import { formatDuration } from '../../customer-apps/morvik/job-times';
import { formatAge, formatClock, formatDate, formatDay, readTime } from '../../core/dates';
import { AboutPipe } from './about-pipe';
import { fileSize } from './file-size';
import { formatMoney } from './money';

const about = new AboutPipe();
/**
 * What `readTime` returns without a time; the formatters must turn it into empty text.
 */
const never = readTime(undefined);

// '0' is an amount, not a missing one, and gives '0,00 €'. The three formats of `never` are
// joined, so the result is empty only if each of them is.
it.each([
  ['money', formatMoney(undefined, 'EUR', 'it'), ''],
  ['money as text', formatMoney('24.39', 'EUR', 'it'), '24,39 €'],
  ['no money', formatMoney('0', 'EUR', 'it'), '0,00 €'],
  ['money without its currency', formatMoney(24.39, undefined, 'it'), '24,39'],
  ['size', fileSize(null), '?'],
  ['size as text', fileSize('2048'), '2 KB'],
  ['duration', formatDuration(undefined, 'it'), ''],
  ['label without a name', about.transform('Modifica', undefined), 'Modifica'],
  ['label with a name', about.transform('Modifica', 'Torta'), 'Modifica: Torta'],
  ['date', formatDate(never, 'it') + formatDay(never, 'it') + formatClock(never, 'it'), ''],
  ['age', formatAge(never, 'it', Date.now()), ''],
])('writes a value that is missing or comes as text: %s', (_, written, expected) => {
  // The formats of numbers contain non-breaking spaces.
  expect(written.replace(/\s/g, ' ')).toBe(expected);
});
