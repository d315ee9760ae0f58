import type { Language } from '../../../contract/basics';
import type { TextByLanguage } from '../../../contract/store';
import type { TextKey } from '../../startup/translations';

/** Languages in which the texts of a course or product can be written. */
export const contentLanguages: readonly { id: Language; title: TextKey }[] = [
  { id: 'it', title: 'MISC.ITALIAN' },
  { id: 'en', title: 'MISC.ENGLISH' },
];

/** Texts by language. Those of deselected languages are kept, and return when the language is selected again. */
export type LanguageTexts<Texts> = Readonly<Record<Language, Texts>>;

type Known<Name extends string> = LanguageTexts<Readonly<Partial<Record<Name, string>>>>;

/**
 * Converts texts into the format of the request, without languages that are not selected. An empty text is only sent where
 * there is a `stored` one, which the service may keep unless it is told to clear it. Leaves out a field that the service
 * hasn't told, since an empty one would delete its texts.
 */
export function textsToSend<Name extends string>(
  texts: Known<Name>,
  selected: readonly Language[],
  stored?: Known<Name>,
): Record<Name, TextByLanguage> {
  const textIn = (name: Name) =>
    selected
      .map((language) => [language, texts[language][name]?.trim() ?? ''] as const)
      .filter(([language, text]) => text || stored?.[language]?.[name]?.trim());
  const isKnown = (name: Name) =>
    textIn(name).length > 0 || selected.every((language) => texts[language][name] !== undefined);
  const names = (Object.keys(texts.it) as Name[]).filter(isKnown);
  return Object.fromEntries(names.map((name) => [name, Object.fromEntries(textIn(name))])) as Record<
    Name,
    TextByLanguage
  >;
}

/** Calls `textsIn` for each language, and returns the results by language. */
export const textsBy = <Texts>(
  languages: readonly Language[],
  textsIn: (language: Language) => Texts,
): LanguageTexts<Texts> =>
  Object.fromEntries(languages.map((language) => [language, textsIn(language)])) as Record<Language, Texts>;
