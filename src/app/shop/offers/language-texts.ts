import type { Language } from '../../../contract/basics';
import type { TextByLanguage } from '../../../contract/store';
import { besideOthers } from '../../core/beside-others';
import type { TextKey } from '../../startup/translations';

/** In which an offer can be written. */
export const contentLanguages: readonly { id: Language; title: TextKey }[] = [
  { id: 'it', title: 'MISC.ITALIAN' },
  { id: 'en', title: 'MISC.ENGLISH' },
];

/** All that is written, also in a language that is not ticked at the moment. */
export type LanguageTexts<Texts> = Readonly<Record<Language, Texts>>;

/** As they are sent: each text with its languages. What isn't ticked, or has no words, is left out. */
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

/** Some are written in further languages elsewhere: those stay with the others. */
export const textsBy = <Texts>(
  languages: readonly Language[],
  textsIn: (language: Language) => Texts,
): LanguageTexts<Texts> =>
  Object.fromEntries(languages.map((language) => [language, textsIn(language)])) as Record<Language, Texts>;

/** Each text by itself: whoever corrects a title leaves the description as others have rewritten it. */
export const textsBesideOthers = <Texts extends object>(
  before: LanguageTexts<Texts>,
  after: LanguageTexts<Texts>,
  now: LanguageTexts<Texts>,
  none: Texts,
): LanguageTexts<Texts> =>
  textsBy(Object.keys({ ...now, ...after }) as Language[], (language) =>
    besideOthers(before[language] ?? none, after[language] ?? none, now[language] ?? none),
  );
