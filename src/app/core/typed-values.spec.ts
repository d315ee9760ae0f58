/*
 * Checks that different spellings of one number or day get the same plain form, and that text
 * which can't be converted with certainty stays as it was.
 */
import { plainDay, plainNumber } from './typed-values';

it.each([
  { read: plainNumber, same: ['13', '13,00', '13.0', '013', ' 13 €', '€ 13,00', 13], as: '13' },
  { read: plainNumber, same: ['1250.5', '1.250,50 €'], as: '1250.5' },
  { read: plainNumber, same: ['-0,5', '-.50'], as: '-0.5' },
  { read: plainNumber, same: ['', null, undefined], as: '' },
  { read: plainNumber, same: ['8004210000000000017'], as: '8004210000000000017' },
  { read: plainNumber, same: ['1:30'], as: '1:30' },
  {
    read: plainDay,
    same: ['3/2/1990', '03-02-90', '3 febbraio 1990', 'Feb 3, 1990', '1990-02-03', '1990-02-03 00:00:00'],
    as: '1990-02-03',
  },
  { read: plainDay, same: ['3 febbraio'], as: '3 febbraio' },
  { read: plainDay, same: ['31/2/1990'], as: '31/2/1990' },
])('compares typed values by what they mean: $as', ({ read, same, as }) => {
  // "3 febbraio" stays text because `plainDay` passes an invalid date as `since`, so no year can
  // be filled in.
  expect(same.map(read)).toEqual(same.map(() => as));
});
