import type { Language } from '../../../contract/basics';

/** A country as the service stores it. `name` is always in English. */
export interface Country {
  readonly code: string;
  readonly name: string;
}

/** A country that the user can choose. */
interface ListedCountry extends Country {
  /** Name in the user's language. */
  readonly title: string;
}

/** Name of a country, or several names with the official one first. */
type Names = string | string[];

const files: Record<Language, () => Promise<{ countries: Record<string, Names> }>> = {
  it: () => import('i18n-iso-countries/langs/it.json'),
  en: () => import('i18n-iso-countries/langs/en.json'),
};

/** Loads all countries, sorted by their names in this language. */
export async function loadCountries(lang: Language): Promise<readonly ListedCountry[]> {
  const [{ countries }, english] = await Promise.all([files[lang](), files.en()]);
  const all = Object.values(countries).flat();
  return Object.entries(countries)
    .map(([code, names]) => ({
      code,
      name: [english.countries[code]].flat()[0],
      title: everydayName([names].flat(), all),
    }))
    .sort((one, other) => one.title.localeCompare(other.title, lang));
}

/**
 * Picks the everyday name of a country, such as "China" rather than "People's Republic of China": the name with the
 * fewest words. Skips abbreviations, and names that two countries share, such as "Congo".
 */
function everydayName(names: readonly string[], all: readonly string[]): string {
  const wordsIn = (name: string) => name.split(' ').length;
  return names
    .filter((name) => /\p{Ll}/u.test(name) && all.indexOf(name) === all.lastIndexOf(name))
    .reduce((best, name) => (wordsIn(name) < wordsIn(best) ? name : best));
}
