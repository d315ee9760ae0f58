import type { Language } from '../../../contract/basics';
import type { TextByLanguage } from '../../../contract/store';
import { Rewritten, besideOthers } from '../../core/beside-others';
import type { TextKey } from '../../startup/translations';

/** Languages in which the texts of a course or product can be written. */
export const contentLanguages: readonly { id: Language; title: TextKey }[] = [
  { id: 'it', title: 'MISC.ITALIAN' },
  { id: 'en', title: 'MISC.ENGLISH' },
];

/** Texts by language. Those of deselected languages are kept, and return when the language is selected again. */
export type LanguageTexts<Texts> = Readonly<Record<Language, Texts>>;

/** Converts texts into the format of the request, without empty texts and languages that are not selected. */
export function textsToSend<Name extends string>(
  texts: LanguageTexts<Readonly<Record<Name, string>>>,
  selected: readonly Language[],
): Record<Name, TextByLanguage> {
  const textIn = (name: Name) =>
    selected.map((language) => [language, texts[language][name].trim()] as const).filter(([, text]) => text);
  const names = Object.keys(texts.it) as Name[];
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

/**
 * Applies the user's changes to the stored `texts` of a form, field by field. All other texts keep what somebody else
 * has saved meanwhile. `none` has the empty texts of a new language.
 */
export const textsBesideOthers = <Texts extends object>(
  before: LanguageTexts<Texts>,
  after: LanguageTexts<Texts>,
  stored: LanguageTexts<Texts>,
  none: Texts,
): LanguageTexts<Texts> =>
  textsBy(Object.keys({ ...stored, ...after }) as Language[], (language) => {
    const [from, to, now] = [before, after, stored].map((texts) => texts[language] ?? none);
    try {
      return besideOthers(from, to, now);
    } catch (failure) {
      throw failure instanceof Rewritten
        ? new Rewritten(failure.texts, {
            texts: { ...before, [language]: { ...from, ...failure.fields } },
          })
        : failure;
    }
  });
