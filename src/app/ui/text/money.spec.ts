/*
 * Checks amounts given as text and as numbers; yen, usually written without decimals, get two as
 * well.
 */
import { formatMoney } from './money';

it('writes money as the reader does, with two decimals whatever the currency', () => {
  const plain = (text: string) => text.replace(/\s/g, ' ');
  expect(plain(formatMoney('1234.5', 'EUR', 'it'))).toBe('1234,50 €');
  expect(formatMoney(19.99, 'EUR', 'en')).toBe('€19.99');
  expect(formatMoney(500, 'JPY', 'en')).toBe('¥500.00');
});
