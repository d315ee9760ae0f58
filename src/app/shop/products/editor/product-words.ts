import type { ConfigurableProduct, ProductForm, ProductText } from '../../../../contract/store';
import { OfferWords, offerBesideOthers, offerFields, offerWords } from '../../offers/offer-words';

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

/** What stands in the form of a product. */
export const productWords = (product?: ConfigurableProduct): ProductWords => ({
  ...offerWords(NO_TEXTS, product),
  // The service may write this number as a text.
  byCourier: Number(product?.allow_any_caps) > 0,
});

export const productBesideOthers = (
  before: ProductWords,
  after: ProductWords,
  now: ProductWords,
): ProductWords => offerBesideOthers(before, after, now, NO_TEXTS);

export const productForm = (words: ProductWords, boxId: number, id?: number): ProductForm => ({
  product: {
    ...offerFields(words, boxId),
    id,
    allow_any_caps: words.byCourier ? 1 : 0,
    cluster: '4',
  },
  acceptedRule: 'no',
});
