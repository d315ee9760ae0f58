import type { Language } from '../../../contract/basics';
import type { ConfigurableProduct } from '../../../contract/store';
import { besideOthers } from '../../core/beside-others';
import { LanguageTexts, contentLanguages, textsBesideOthers, textsBy, textsToSend } from './language-texts';

type Texts<Text extends string> = Readonly<Record<Text, string>>;

/** What every form of an offer asks for, with the texts that its kind has in each language. */
export interface OfferWords<Text extends string> {
  /** Nobody yet, when that was left open. */
  provider_id: number | undefined;
  category_id: string;
  languages: readonly Language[];
  default_language: Language;
  texts: LanguageTexts<Texts<Text>>;
}

/** A new one has nothing but a language. `none` names all texts of its kind. */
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

/** What is to be saved of an offer that others may have changed meanwhile, each text by itself. */
export function offerBesideOthers<Text extends string, Words extends OfferWords<Text>>(
  before: Words,
  after: Words,
  now: Words,
  none: Texts<Text>,
): Words {
  const words = besideOthers(before, after, now);
  return {
    ...words,
    // A language that others have taken out comes back with what was written in it here. One without a word is not sent.
    languages: [...new Set([...words.languages, ...after.languages, words.default_language])],
    texts: textsBesideOthers(before.texts, after.texts, now.texts, none),
  };
}

/** As they are sent. */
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
