import type { Language } from '../../../contract/basics';
import type { TextByLanguage } from '../../../contract/store';
import { besideOthers } from '../../core/beside-others';
import type { TextKey } from '../../startup/translations';

/** Languages that the user can choose for the texts of an offer. */
export const contentLanguages: readonly { id: Language; title: TextKey }[] = [
  { id: 'it', title: 'MISC.ITALIAN' },
  { id: 'en', title: 'MISC.ENGLISH' },
];

/** Texts by language, including languages that are not ticked at the moment. */
export type LanguageTexts<Texts> = Readonly<Record<Language, Texts>>;

/**
 * Converts texts for the request: each text by language, without languages that are not ticked and without empty texts.
 */
export function textsToSend<Name extends string>(
  texts: LanguageTexts<Readonly<Record<Name, string>>>,
  ticked: readonly Language[],
): Record<Name, TextByLanguage> {
  const textIn = (name: Name) =>
    ticked.map((language) => [language, texts[language][name].trim()] as const).filter(([, text]) => text);
  const names = Object.keys(texts.it) as Name[];
  return Object.fromEntries(names.map((name) => [name, Object.fromEntries(textIn(name))])) as Record<
    Name,
    TextByLanguage
  >;
}

/**
 * Builds the texts of each language. `languages` may include some that can't be chosen in the form: saving keeps their
 * texts.
 */
export const textsBy = <Texts>(
  languages: readonly Language[],
  textsIn: (language: Language) => Texts,
): LanguageTexts<Texts> =>
  Object.fromEntries(languages.map((language) => [language, textsIn(language)])) as Record<Language, Texts>;

/**
 * Merges texts with changes that others have saved meanwhile, field by field: correcting a title keeps a description
 * that was rewritten elsewhere. `none` holds the empty texts of a new language.
 */
export const textsBesideOthers = <Texts extends object>(
  before: LanguageTexts<Texts>,
  after: LanguageTexts<Texts>,
  stored: LanguageTexts<Texts>,
  none: Texts,
): LanguageTexts<Texts> =>
  textsBy(Object.keys({ ...stored, ...after }) as Language[], (language) =>
    besideOthers(before[language] ?? none, after[language] ?? none, stored[language] ?? none),
  );
