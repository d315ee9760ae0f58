import type { ConfigurableProduct, ProductForm, ProductText } from '../../../../contract/store';
import { besideOthers } from '../../../core/beside-others';
import { contentLanguages, textsBesideOthers, textsBy } from '../../offers/language-texts';
import { OfferWords, offerFields } from '../../offers/offer-writing';

export interface ProductWords extends OfferWords<keyof ProductText> {
  byCourier: boolean;
}

const NO_TEXTS: Readonly<Required<ProductText>> = {
  title: '',
  // Nobody writes one here. It stays where there is one.
  summary: '',
  description: '',
  variant: '',
  technical_features: '',
  ingredients: '',
  place_of_production: '',
  ingredient_origin: '',
  allergens: '',
};

/** What stands in the form of a product. A new one has nothing but a language. */
export function productWords(product?: ConfigurableProduct): ProductWords {
  const languages = product?.text.languages ?? ['it'];
  return {
    provider_id: Number(product?.provider_id) || undefined,
    category_id: String(product?.category_id ?? ''),
    languages,
    default_language: product?.default_language ?? 'it',
    texts: textsBy([...contentLanguages.map(({ id }) => id), ...languages], (language) => ({
      ...NO_TEXTS,
      ...product?.text[language],
    })),
    // It may come as text.
    byCourier: Number(product?.allow_any_caps) > 0,
  };
}

/** What is to be saved of a product that others may have changed meanwhile, each text by itself. */
export function productBesideOthers(
  before: ProductWords,
  after: ProductWords,
  now: ProductWords,
): ProductWords {
  const words = besideOthers(before, after, now);
  return {
    ...words,
    // One that others have taken out comes back with what was written in it here. Without a word none is sent.
    languages: [...new Set([...words.languages, ...after.languages, words.default_language])],
    texts: textsBesideOthers(before.texts, after.texts, now.texts, NO_TEXTS),
  };
}

export const productForm = (words: ProductWords, boxId: number, id?: number): ProductForm => ({
  product: {
    ...offerFields(words, boxId),
    id,
    allow_any_caps: words.byCourier ? 1 : 0,
    cluster: '4',
  },
  acceptedRule: 'no',
});
