import type { Language } from '../../../../../contract/basics';
import type { ConfigurableProduct, SimpleProduct, WeightUnit } from '../../../../../contract/store';
import type { FieldLabels } from '../../../../core/field-labels';
import { Normalizers, isAsWritten, mergeChanges } from '../../../../core/merge-changes';
import { plainNumber } from '../../../../core/typed-values';
import { toDefinedFields } from '../../../../session/with-defaults';
import type { TextKey, Translations } from '../../../../startup/translations';
import { readDecimal, writeDecimal } from '../../../../ui/text/decimal';
import { LanguageTexts, contentLanguages, textsBy } from '../../../offers/language-texts';
import { textLabels } from '../../../offers/offer-labels';
import type { Package } from './fees';

/** Values of the item form. Numbers are kept as the user types them. */
export interface ItemValues extends Record<keyof Package | 'price' | 'total_qty' | 'weight', string> {
  /** `undefined` until the user has chosen a product. */
  configurable_id: number | undefined;
  texts: LanguageTexts<{ title: string; description: string }>;
  /**
   * Name of the group that the service creates for the buyers of a new item. It is the first title that the user typed.
   */
  group_name: string;
  /** Empty if the service hasn't sent the unit of an existing item. */
  weight_unit: WeightUnit | '';
  /** Both fees in cents, as displayed. Saving calculates them again. */
  marketing_fee: number | undefined;
  logistics_fee: number | undefined;
}

export const CURRENCY = 'EUR';

const NO_TEXTS: ItemValues['texts'][Language] = { title: '', description: '' };

export function itemValues(item: SimpleProduct | undefined, lang: Language): ItemValues {
  const { general = {}, text } = item ?? {};
  const languages = [...contentLanguages.map(({ id }) => id), ...(text?.languages ?? [])];
  return {
    configurable_id: item?.entity.configurable_id,
    texts: textsBy(languages, (language) => ({
      ...NO_TEXTS,
      ...toDefinedFields(text?.[language] ?? {}),
    })),
    group_name: '',
    price: writeDecimal(item?.price.price, lang, 2),
    total_qty: String(item?.qty.total_qty ?? ''),
    weight: writeDecimal(general.weight, lang),
    weight_unit: general.weight_unit ?? (item ? '' : 'kg'),
    length: writeDecimal(general.length, lang),
    width: writeDecimal(general.width, lang),
    height: writeDecimal(general.height, lang),
    package_weight: writeDecimal(general.package_weight, lang),
    marketing_fee: feeOf(general.marketing_fee),
    logistics_fee: feeOf(general.logistics_fee),
  };
}

/** Parses the size and weight of a package. Empty or invalid fields count as 0. */
export const packageOf = (values: Readonly<Record<keyof Package, string>>): Package => ({
  length: readDecimal(values.length) ?? 0,
  width: readDecimal(values.width) ?? 0,
  height: readDecimal(values.height) ?? 0,
  package_weight: readDecimal(values.package_weight) ?? 0,
});

export const sizes: readonly { name: keyof Package; label: TextKey }[] = [
  { name: 'length', label: 'MISC.PACKAGE_LENGTH' },
  { name: 'width', label: 'MISC.PACKAGE_WIDTH' },
  { name: 'height', label: 'MISC.PACKAGE_HEIGHT' },
  { name: 'package_weight', label: 'MISC.PACKAGE_WEIGHT' },
];

export const itemLabels = (translations: Translations): FieldLabels<ItemValues> => ({
  ...(Object.fromEntries(sizes.map(({ name, label }) => [name, label])) as Record<keyof Package, TextKey>),
  texts: textLabels({ title: 'NOUNS.NAME', description: 'NOUNS.DESCRIPTION' }, translations),
  price: { label: () => `${translations.get('PHRASE.LABEL_731')}, ${CURRENCY}` },
  total_qty: 'PHRASE.LABEL_712',
  weight: 'PHRASE.LABEL_710',
  weight_unit: 'MISC.UNIT',
  configurable_id: 'fixed',
  group_name: false,
  marketing_fee: false,
  logistics_fee: false,
});

const normalizers: Normalizers<ItemValues> = {
  ...Object.fromEntries(sizes.map(({ name }) => [name, plainNumber])),
  price: plainNumber,
  total_qty: plainNumber,
  weight: plainNumber,
};

/** Whether an item is the one that was created with `written`. */
export function isItem(item: SimpleProduct, written: ItemValues, lang: Language): boolean {
  const values = itemValues(item, lang);
  // The form requires all numbers, so the service hasn't sent those that are empty.
  const told = Object.entries(values).filter(([, value]) => value !== '');
  // Only texts in the languages of the product were sent.
  const texts = textsBy(item.text.languages, (language) => values.texts[language]);
  const ours = { group_name: undefined, marketing_fee: undefined, logistics_fee: undefined };
  return isAsWritten({ ...Object.fromEntries(told), texts, ...ours }, written, normalizers);
}

/** Merges the user's changes with those of others. The fees are no one's change: saving calculates them again. */
export const mergeItemChanges = (before: ItemValues, after: ItemValues, stored: ItemValues): ItemValues => {
  const { marketing_fee, logistics_fee } = after;
  const units = [['weight', 'weight_unit']] as const;
  return mergeChanges(before, after, { ...stored, marketing_fee, logistics_fee }, units, normalizers);
};

/**
 * Returns the languages of a product, including its default language. The texts of its items are in the same languages.
 */
export function languagesOf({ default_language, text }: ConfigurableProduct): Language[] {
  const all = new Set([default_language, ...text.languages]);
  const ours = contentLanguages.map(({ id }) => id).filter((language) => all.has(language));
  return [...new Set([...ours, ...all])];
}

const feeOf = (fee: number | undefined): number | undefined => (fee === undefined ? undefined : Number(fee));
