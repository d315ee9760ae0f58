/*
 * Compares the keys of both text files, and follows the fallback from English to Italian in a real
 * `Translations`.
 */
import { TestBed } from '@angular/core/testing';

import english from '../../locales/locale-en.json';
import italian from '../../locales/locale-it.json';
import { Translations } from './translations';

it('both languages have the same texts', () => {
  expect(keys(english)).toEqual(keys(italian));
});

it('uses the Italian text if the English one is missing', async () => {
  const { RETRY, ...rest } = english.MISC;
  // Changes the imported object itself, since `Translations` loads the same one.
  Object.assign(english, { MISC: rest });
  const translations = TestBed.inject(Translations);
  await translations.use('en');
  expect(translations.get('MISC.SUBMIT')).toBe('Submit');
  // The first call returns an empty text and starts loading Italian, so ask again until it has
  // arrived.
  await vi.waitFor(() => expect(translations.get('MISC.RETRY')).toBe('Riprova'));
  Object.assign(english, { MISC: { RETRY, ...rest } });
});

function keys(tree: object): string[] {
  return Object.entries(tree).flatMap(([key, branch]) =>
    typeof branch === 'string' ? [key] : keys(branch).map((rest) => `${key}.${rest}`),
  );
}
