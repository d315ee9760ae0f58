import type { Language } from '../../../../src/contract/basics';
import type { ProductText } from '../../../../src/contract/store';
import { once } from '../../../data/once';
import { poster } from '../../../pictures/addresses';
import { foodCategories } from '../categories';
import type { StoredOffer } from '../data';
import { USUAL_FEE } from '../fees';
import { farmShop } from './farm-shop';
import { groupPurchases } from './group-purchases';

type Words = readonly [title: string, description: string, more?: Omit<ProductText, 'title'>];

export interface FoodRow {
  id: number;
  category: number;
  /** Name of the picture, as `poster` expects it. */
  sign?: string;
  box: number;
  /** The first language is the default one. */
  words: Partial<Record<Language, Words>>;
  /** Sizes and prices, in the format that `sizes.ts` describes. */
  sizes?: string;
  /** Id of the group that buyers of the product join. */
  buyers: number;
  seller?: number;
  isDraft?: boolean;
  /** Can't be delivered by courier, because it is too fresh or too heavy. */
  isPickupOnly?: true;
}

export const foodRows = once(() => [...groupPurchases(), ...farmShop()]);

export const firstProducts = once(() => foodRows().map(product));

export const feeOf = (category: number): number =>
  foodCategories.find(({ id }) => id === category)!.marketing_fee ?? USUAL_FEE;

export const languagesOf = ({ words }: FoodRow): Language[] =>
  (['it', 'en'] as const).filter((language) => words[language]);

function product(row: FoodRow): StoredOffer {
  const { id, category, sign, box, words, seller = 61, isDraft, isPickupOnly } = row;
  const texts = Object.entries(words).map(([language, [title, description, more]]) => [
    language,
    { title, description, ...more },
  ]);
  return {
    id,
    provider_id: seller,
    context_id: box,
    image: sign ? poster(`${sign} ${id}`) : undefined,
    category_id: category,
    default_language: Object.keys(words)[0] as Language,
    status: isDraft ? 'UNPUBLISHED' : 'PUBLISHED',
    allow_any_caps: isPickupOnly ? 0 : 1,
    marketing_fee: feeOf(category),
    text: { languages: languagesOf(row), ...Object.fromEntries(texts) },
  };
}
