import { garden } from './farm-garden';
import { larder } from './farm-larder';
import type { FoodRow } from './food';

export type FarmRow = Omit<FoodRow, 'id' | 'category' | 'box' | 'buyers'> &
  Partial<Pick<FoodRow, 'category' | 'box'>>;

/** The products of "Orto Frandoli" in December, newest first. */
export const farmShop = (): FoodRow[] =>
  [...garden, ...larder].map((row, index) => ({
    id: 7240 - index,
    category: 31,
    box: 9,
    buyers: 532,
    ...row,
  }));
