import type { ConfigurableProduct, ProductForm, ProductText } from '../../../../contract/store';
import { OfferValues, offerFields, offerValues } from '../../offers/offer-values';

export interface ProductValues extends OfferValues<keyof ProductText> {
  byCourier: boolean;
}

const NO_TEXTS: Readonly<Required<ProductText>> = {
  title: '',
  // The form has no field for a summary; an existing one is kept.
  summary: '',
  description: '',
  variant: '',
  technical_features: '',
  ingredients: '',
  place_of_production: '',
  ingredient_origin: '',
  allergens: '',
};

/** Returns the values that the product form starts with. */
export const productValues = (product?: ConfigurableProduct): ProductValues => ({
  ...offerValues(NO_TEXTS, product),
  byCourier: product?.allow_any_caps === 1,
});

export const productForm = (
  values: ProductValues,
  boxId: number,
  id?: number,
  stored?: ProductValues['texts'],
): ProductForm => ({
  product: {
    ...offerFields(values, boxId, stored),
    id,
    allow_any_caps: values.byCourier ? 1 : 0,
    cluster: '4',
  },
  acceptedRule: 'no',
});
