/*
 * Tests how the product form turns stored products into values and back into what is sent, above
 * all when others have saved in the meantime. The table cases build three versions of one product,
 * merge them and check the resulting form. The last two tests cover a missing summary and a
 * language without fields.
 */
import type { ConfigurableProduct, ProductForm } from '../../../../contract/store';
import { mergeOfferChanges } from '../../offers/offer-values';
import { ProductValues, productForm, productValues } from './product-values';

/**
 * Starting point of all cases; the cast allows leaving out fields that don't matter here.
 */
const honey = {
  category_id: 32,
  default_language: 'it',
  allow_any_caps: 1,
  text: {
    languages: ['it', 'en'],
    it: { title: 'Miele', summary: 'Da fuori', description: 'Chiaro' },
    en: { title: 'Honey' },
  },
} as ConfigurableProduct;

/**
 * Overrides single texts per language and keeps the others of `honey`.
 */
const texts = (it: object, en: object): ConfigurableProduct['text'] => ({
  languages: ['it', 'en'],
  it: { ...honey.text.it!, ...it },
  en: { ...honey.text.en!, ...en },
});
/**
 * Goes through `productValues` so that untouched texts look the same as in the values before the
 * edit, and don't count as changes.
 */
const written = (it: object, en: object): Pick<ProductValues, 'texts'> => ({
  texts: productValues({ ...honey, text: texts(it, en) }).texts,
});

describe('a product that several people change at once', () => {
  it.each<{
    name: string;
    here: Partial<ProductValues>;
    others: Partial<ConfigurableProduct>;
    sent: Partial<ProductForm['product']>;
  }>([
    {
      name: 'merges texts that were changed in the same language',
      here: written({ allergens: 'Nessuno' }, {}),
      others: { category_id: 33, text: texts({ description: 'Scuro' }, { variant: 'Creamy' }) },
      sent: {
        category_id: 33,
        title: { it: 'Miele', en: 'Honey' },
        summary: { it: 'Da fuori' },
        description: { it: 'Scuro' },
        allergens: { it: 'Nessuno' },
        variant: { en: 'Creamy' },
      },
    },
    {
      name: 'clears a text, and tells so in its language only',
      here: written({ description: '' }, {}),
      others: {},
      sent: { title: { it: 'Miele', en: 'Honey' }, description: { it: '' }, allergens: {} },
    },
    {
      name: 'keeps a text in a language that others have removed',
      here: written({}, { variant: 'Creamy' }),
      others: { text: { languages: ['it'], it: honey.text.it } },
      sent: { title: { it: 'Miele' }, variant: { en: 'Creamy' } },
    },
    {
      name: 'keeps a language that others have made the default',
      here: { languages: ['it'] },
      others: { default_language: 'en' },
      sent: { default_language: 'en', title: { it: 'Miele', en: 'Honey' } },
    },
  ])('$name', ({ here, others, sent }) => {
    const before = productValues(honey);
    const now = productValues({ ...honey, ...others });
    // The arguments are the values at opening, those of this user and those stored now. In the
    // first case the user adds allergens while others change the description from Chiaro to Scuro,
    // and both survive.
    const values = mergeOfferChanges(before, { ...before, ...here }, now);
    // 9 is the box and 8 the product. The stored texts let the form tell a cleared text, sent as
    // an empty string, from one that was never there.
    const { product } = productForm(values, 9, 8, now.texts);
    expect(product).toMatchObject(sent);
    // `toMatchObject` would accept additional languages inside the title, so it is compared again
    // in full.
    expect(product.title).toEqual(sent.title);
  });
});

it('sends an empty summary if the service has told none, since it expects the field', () => {
  // Takes the summary out of the Italian texts; expecting its value below proves that the sample
  // had one to remove.
  const { summary, ...title } = honey.text.it!;
  const text = { ...honey.text, it: title } as ConfigurableProduct['text'];
  expect([summary, productForm(productValues({ ...honey, text }), 9).product.summary]).toEqual([
    'Da fuori',
    {},
  ]);
});

it('keeps texts in languages that the form does not offer', () => {
  const values: ProductValues = productValues({
    ...honey,
    text: {
      languages: ['it', 'de'],
      it: { title: 'Miele' },
      de: { title: 'Honig' },
    } as unknown as ConfigurableProduct['text'],
  });
  // German must come back although it was only passed through the values.
  expect(productForm(values, 9).product.title).toEqual({ it: 'Miele', de: 'Honig' });
});
