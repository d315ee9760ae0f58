import type { Language } from '../../../contract/basics';
import type { ConfigurableProduct } from '../../../contract/store';
import { besideOthers } from '../../core/beside-others';
import { LanguageTexts, contentLanguages, textsBesideOthers, textsBy, textsToSend } from './language-texts';

type Texts<Text extends string> = Readonly<Record<Text, string>>;

/** Form values that courses and products share. `Text` names the texts that are written in each language. */
export interface OfferWords<Text extends string> {
  /** Id of the seller, `undefined` if the user has left it open. */
  provider_id: number | undefined;
  category_id: string;
  languages: readonly Language[];
  default_language: Language;
  texts: LanguageTexts<Texts<Text>>;
}

/** Returns the form values of an offer, or of a new one in Italian. `none` holds an empty string for each text. */
export function offerWords<Text extends string>(
  none: Texts<Text>,
  offer?: ConfigurableProduct,
): OfferWords<Text> {
  const languages = offer?.text.languages ?? ['it'];
  return {
    provider_id: Number(offer?.provider_id) || undefined,
    category_id: String(offer?.category_id ?? ''),
    languages,
    default_language: offer?.default_language ?? 'it',
    texts: textsBy([...contentLanguages.map(({ id }) => id), ...languages], (language) => ({
      ...none,
      ...offer?.text[language],
    })),
  };
}

/** Merges the form with changes that others have saved meanwhile, each field and text by itself. */
export function offerBesideOthers<Text extends string, Words extends OfferWords<Text>>(
  before: Words,
  after: Words,
  stored: Words,
  none: Texts<Text>,
): Words {
  const words = besideOthers(before, after, stored);
  return {
    ...words,
    // Keep the user's languages even if others have removed them meanwhile. `textsToSend` leaves out empty texts.
    languages: [...new Set([...words.languages, ...after.languages, words.default_language])],
    texts: textsBesideOthers(before.texts, after.texts, stored.texts, none),
  };
}

/** Converts form values into the fields of the request. */
export const offerFields = <Text extends string>(
  { provider_id, category_id, default_language, languages, texts }: OfferWords<Text>,
  context_id: number,
) => ({
  ...textsToSend(texts, languages),
  default_language,
  category_id: Number(category_id),
  provider_id,
  context_id,
});
