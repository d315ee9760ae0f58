/*
 * Converts the texts of an offer from the client's shape to the stored one and merges them with
 * what was stored before. New texts are trimmed and empty ones dropped, kept fields are added per
 * language, and the result is accepted only with a title in the default language.
 */
import type { Language } from '../../../src/contract/basics';
import type { ProductText } from '../../../src/contract/store';
import { refuse } from '../../requests/refusal';
import type { StoredOffer } from './data';

const LANGUAGES: readonly Language[] = ['it', 'en'];

/**
 * Only fields named here are read from the request. A new text field has to be added to this list
 * to be stored.
 */
const NAMES: readonly (keyof ProductText)[] = [
  'title',
  'summary',
  'description',
  'variant',
  'technical_features',
  'ingredients',
  'place_of_production',
  'ingredient_origin',
  'allergens',
];

type Given = Readonly<Record<string, unknown>>;

export const givenLanguage = (language: unknown): Language =>
  LANGUAGES.find((known) => known === language) ??
  refuse('Scegli la lingua principale.', 'Choose the default language.');

/**
 * The client sends an object of languages for each field. The stored text is an object of fields for each language.
 * Fields that weren't sent stay as they are in `before`.
 */
export function givenText(
  given: Given,
  defaultLanguage: Language,
  before?: StoredOffer['text'],
): StoredOffer['text'] {
  // A field that was sent empty counts as sent. It isn't kept, so this is how a text gets erased.
  const kept = NAMES.filter((name) => !(name in given));
  const keptIn = (language: Language) =>
    Object.fromEntries(kept.map((name) => [name, before?.[language]?.[name]]));
  // With a title of `{ it: ' Yoga ', en: '' }` and nothing else, Italian gets `{ title: 'Yoga' }`
  // and English an empty object, which the next step filters out.
  const textIn = (language: Language) =>
    Object.fromEntries(
      NAMES.map((name) => [name, String(Object(given[name])[language] ?? '').trim()]).filter(
        ([, text]) => text,
      ),
    );
  const texts = LANGUAGES.map((language) => [language, textIn(language)] as const).filter(
    ([, text]) => Object.keys(text).length > 0,
  );
  const text: StoredOffer['text'] = {
    languages: texts.map(([language]) => language),
    ...Object.fromEntries(texts.map(([language, text]) => [language, { ...keptIn(language), ...text }])),
  };
  // The title may also be a kept one, so a change that doesn't send any title still passes.
  return text[defaultLanguage]?.title
    ? text
    : refuse('Inserisci un titolo nella lingua principale.', 'Enter a title in the default language.');
}
