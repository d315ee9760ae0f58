/*
 * Runs the VAT number clean-up over rows of country, typed text and kept result: repeated codes,
 * letter case, separators, the Greek alias, empty input and countries outside the list.
 */
import { vatNumber } from './vat-number';

it.each([
  ['DE', '123', 'DE123'],
  ['DE', ' DE123 ', 'DE123'],
  ['DE', 'de 123', 'DE123'],
  ['DE', 'DE-123', 'DE123'],
  ['AT', 'U123', 'ATU123'],
  ['GB', '123', 'GB123'],
  ['GR', 'EL123', 'GR123'],
  ['GR', 'gr 123', 'GR123'],
  // Only the country code was typed, or nothing.
  ['DE', 'DE', ''],
  ['DE', ' ', ''],
  ['CH', 'CHE-123.456.789', 'CHE-123.456.789'],
  ['CH', '123', '123'],
  ['', 'DE123', 'DE123'],
])('for "%s" the number "%s" is kept as "%s"', (country, typed, kept) => {
  expect(vatNumber(country, typed)).toBe(kept);
});
