import type { Language } from '../../../contract/basics';

/** As the service keeps it: with its English name, whatever the user reads. */
export interface Country {
  readonly code: string;
  readonly name: string;
}

/** One to choose. */
interface ListedCountry extends Country {
  /** In the language of the list. */
  readonly title: string;
}

/** Some have several names, the official one first. */
type Names = string | string[];

const files: Record<Language, () => Promise<{ countries: Record<string, Names> }>> = {
  it: () => import('i18n-iso-countries/langs/it.json'),
  en: () => import('i18n-iso-countries/langs/en.json'),
};

/** All countries, in the order of their names in this language. */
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
 * Nobody looks for China under "People's Republic". So it is the one with the fewest words, but no abbreviation, and
 * none that two countries share, as both Congos do.
 */
function everydayName(names: readonly string[], all: readonly string[]): string {
  const wordsIn = (name: string) => name.split(' ').length;
  return names
    .filter((name) => /\p{Ll}/u.test(name) && all.indexOf(name) === all.lastIndexOf(name))
    .reduce((best, name) => (wordsIn(name) < wordsIn(best) ? name : best));
}
