import type { FoodRow } from './food';
import { groupPurchases } from './group-purchases';

export const farmShop = (): FoodRow[] =>
  groupPurchases()
    .slice(0, 40)
    .map((row, index) => ({
      ...row,
      id: 7201 + index,
      box: index % 8 ? 9 : 901,
      buyers: 532,
      ...(index === 3 && { sign: undefined }),
      ...(index === 6 && { sizes: undefined }),
    }));
