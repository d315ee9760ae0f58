import type { Language } from '../../../contract/basics';
import type { ListedProvider, ProductText } from '../../../contract/store';
import type { FieldLabels } from '../../core/field-labels';
import type { TextKey, Translations } from '../../startup/translations';
import { contentLanguages } from './language-texts';
import type { OfferValues } from './offer-values';

/** Returns a function that names a text by its label and its language, such as "Titolo (Inglese)". */
export const textLabels =
  <Name extends string>(labels: Readonly<Partial<Record<Name, TextKey>>>, translations: Translations) =>
  (...[language, name]: string[]): string => {
    const title = contentLanguages.find(({ id }) => id === (language as Language))?.title;
    const label = labels[name as Name];
    return `${label ? translations.get(label) : name} (${title ? translations.get(title) : language})`;
  };

/** Labels of the fields that courses and products share. `texts` are those of their text fields. */
export const offerLabels = <Text extends keyof ProductText>(
  texts: Readonly<Partial<Record<Text, TextKey>>>,
  sellers: readonly ListedProvider[] = [],
  translations: Translations,
): FieldLabels<OfferValues<Text>> => ({
  provider_id: {
    label: 'MISC.CHOOSE_SELLER',
    textOf: (id) => sellers.find((seller) => seller.id === Number(id))?.title ?? '',
  },
  category_id: 'PHRASE.LABEL_67',
  languages: 'PHRASE.LABEL_107',
  default_language: 'PHRASE.LABEL_68',
  texts: textLabels(texts, translations),
});
