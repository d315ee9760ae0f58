import type { Language } from '../../../contract/basics';
import type { ConfigurableProduct, ProductText } from '../../../contract/store';
import { mergeChanges } from '../../core/merge-changes';
import { toDefinedFields } from '../../session/with-defaults';
import { LanguageTexts, contentLanguages, textsBy, textsToSend } from './language-texts';

type Texts<Text extends keyof ProductText> = Readonly<Pick<ProductText, Text>>;

/**
 * Form values that courses and products share. `Text` is the union of the names of their text fields, such as "title".
 */
export interface OfferValues<Text extends keyof ProductText> {
  /** Id of the seller, or `undefined` if none was chosen. */
  provider_id: number | undefined;
  category_id: string;
  languages: readonly Language[];
  default_language: Language;
  texts: LanguageTexts<Texts<Text>>;
}

/**
 * Returns the form values of a course or product. Without `offer`, returns those of a new one in Italian. `none` has the
 * value of each text field that the service hasn't sent: '', or `undefined` if the text isn't known to be empty.
 */
export function offerValues<Text extends keyof ProductText>(
  none: Texts<Text>,
  offer?: ConfigurableProduct,
): OfferValues<Text> {
  const languages = offer?.text.languages ?? ['it'];
  return {
    provider_id: Number(offer?.provider_id) || undefined,
    category_id: String(offer?.category_id ?? ''),
    languages,
    default_language: offer?.default_language ?? 'it',
    // Include texts in languages that the form doesn't support, so that saving keeps them.
    texts: textsBy([...contentLanguages.map(({ id }) => id), ...languages], (language) => ({
      ...none,
      ...toDefinedFields(offer?.text[language] ?? {}),
    })),
  };
}

/**
 * Applies the user's changes to the stored values, field by field. All other fields keep what somebody else has saved
 * meanwhile.
 */
export function mergeOfferChanges<Text extends keyof ProductText, Values extends OfferValues<Text>>(
  before: Values,
  after: Values,
  stored: Values,
): Values {
  const values = mergeChanges(before, after, stored);
  return {
    ...values,
    // Keep the languages that the user has selected, even if somebody else has removed one meanwhile.
    languages: [...new Set([...values.languages, ...after.languages, values.default_language])],
  };
}

/** Converts the form values into the fields of the request. `stored` texts are those that it changes. */
export const offerFields = <Text extends keyof ProductText>(
  { provider_id, category_id, default_language, languages, texts }: OfferValues<Text>,
  context_id: number,
  stored?: OfferValues<Text>['texts'],
) => ({
  ...textsToSend(texts, languages, stored),
  default_language,
  category_id: Number(category_id),
  provider_id,
  context_id,
});
