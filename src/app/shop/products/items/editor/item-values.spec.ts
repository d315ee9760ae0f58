/*
 * Checks that values which differ only in spelling, or in texts that were never sent, still count
 * as the same item.
 */
import type { SimpleProduct } from '../../../../../contract/store';
import { isItem, itemValues, mergeItemChanges } from './item-values';

/**
 * `price` is unknown because the cases pass it both as a number and as a string.
 */
const sack = (price: unknown, weight: number, total_qty: number) =>
  ({
    entity: { id: 9 },
    price: { price },
    qty: { total_qty },
    general: { weight, weight_unit: 'kg' },
  }) as SimpleProduct;

it('recognizes numbers that an attempt without a response has saved', () => {
  const before = itemValues(sack(12, 1, 10), 'it');
  const after = { ...before, price: '13', weight: '2.50', total_qty: '020' };
  // 020 equals 20 and 2.50 equals 2.5, so nothing conflicts and the typed spelling stays.
  expect(mergeItemChanges(before, after, itemValues(sack('13.00', 2.5, 20), 'it'))).toEqual(after);
  // Here 12 became 13 for the user but 14 for others, which can't be merged.
  expect(() => mergeItemChanges(before, after, itemValues(sack(14, 1, 10), 'it'))).toThrow();
});

it('recognizes its own item although a text in a language without a tab was never sent', () => {
  const texts = { it: { title: 'Sacco', description: '' }, en: { title: 'Sack', description: '' } };
  const written = { ...itemValues(sack(12, 1, 10), 'it'), texts };
  const stored = { ...sack('12.00', 1, 10), text: { languages: ['it'], it: { title: 'Sacco' } } };
  const isOwn = (title: string) =>
    isItem({ ...stored, text: { ...stored.text, it: { title } } } as unknown as SimpleProduct, written, 'it');
  // The English title is ignored because the item has only Italian; a different Italian title
  // still counts.
  expect([isOwn('Sacco'), isOwn('Sacchetto')]).toEqual([true, false]);
});
