import type { Language } from '../../../contract/basics';
import type { TextByLanguage } from '../../../contract/store';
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
