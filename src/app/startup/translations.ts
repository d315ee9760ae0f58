import { DOCUMENT, Injectable, inject, signal } from '@angular/core';

import type { Language } from '../../contract/basics';
import type ItalianTexts from '../../locales/locale-it.json';
import { ENVIRONMENT_GLOBALS } from './environment-globals';

interface Tree {
  [key: string]: string | Tree;
}

type KeyOf<Texts> = {
  [Key in keyof Texts & string]: Texts[Key] extends string ? Key : `${Key}.${KeyOf<Texts[Key]>}`;
}[keyof Texts & string];

/**
 * A key that stands in the text files. One put together at run time has to be cast to it, and has no text on the public
 * pages: the build finds theirs by whole keys.
 */
export type TextKey = KeyOf<typeof ItalianTexts>;

/** Whom the texts have to suffice for, beyond the login page. */
type Reader = 'visitors' | 'all';

type LoadTexts = () => Promise<{ default: Tree; more?: MoreTexts }>;

/** What a file leaves out. The build leaves in the first one only what the login page needs. */
type MoreTexts = Partial<Record<Reader, LoadTexts>>;

interface Loaded {
  readonly texts: ReadonlyMap<string, string>;
  readonly more: MoreTexts;
}

const files: Record<Language, LoadTexts> = {
  it: () => import('../../locales/locale-it.json'),
  en: () => import('../../locales/locale-en.json'),
};

/** The language that everybody can read, and that fills the gaps of the other. */
const FALLBACK: Language = 'it';

const STORED_LANGUAGE = 'LANG_CODE';

@Injectable({ providedIn: 'root' })
export class Translations {
  private readonly isPhone = inject(ENVIRONMENT_GLOBALS).IS_PHONE_BUILD;
  private readonly document = inject(DOCUMENT);
  private readonly loaded = signal<ReadonlyMap<Language, Loaded>>(new Map());
  private readonly current = signal<Language>(FALLBACK);
  private wanted: Language = FALLBACK;
  private reader?: Reader;

  readonly lang = this.current.asReadonly();

  /**
   * The language chosen here before, else the browser's; the phone's newcomers begin in Italian. `index.html` finds it
   * out by the same rule, for as long as there is no client.
   */
  preferred(): Language {
    const stored = localStorage.getItem(STORED_LANGUAGE);
    if (stored === 'it' || stored === 'en') {
      return stored;
    }
    return !this.isPhone && /^en\b/i.test(navigator.language) ? 'en' : FALLBACK;
  }

  /** Changes the texts once they have arrived. False when they don't: the former language stays. */
  async use(lang: Language): Promise<boolean> {
    this.wanted = lang;
    const arrived = await this.load(lang);
    if (lang !== this.wanted) {
      return arrived;
    }
    if (arrived) {
      this.current.set(lang);
      this.document.documentElement.lang = lang;
      localStorage.setItem(STORED_LANGUAGE, lang);
    } else {
      this.wanted = this.current();
    }
    return arrived;
  }

  /** Has the texts suffice for these as well, from now on in every language. */
  async useFor(reader: Reader): Promise<void> {
    if (this.reader !== 'all') {
      this.reader = reader;
    }
    if (!(await this.use(this.wanted))) {
      throw new Error('The texts did not arrive');
    }
  }

  get(key: TextKey): string {
    const loaded = this.loaded();
    const text = loaded.get(this.current())?.texts.get(key) ?? loaded.get(FALLBACK)?.texts.get(key);
    if (text === undefined && this.missing(FALLBACK)) {
      // Fetched for its first gap only: most readers of the other language never need it.
      void this.load(FALLBACK);
      return '';
    }
    // Where the key holds a word of the service that has no text yet, the word itself says more.
    return text ?? key.slice(key.lastIndexOf('.') + 1);
  }

  private async load(lang: Language): Promise<boolean> {
    try {
      for (let next = this.missing(lang); next; next = this.missing(lang)) {
        const { default: tree, more = {} } = await next();
        this.loaded.update((loaded) => {
          const texts = new Map([...(loaded.get(lang)?.texts ?? []), ...leaves(tree)]);
          return new Map(loaded).set(lang, { texts, more });
        });
      }
      return true;
    } catch {
      return false;
    }
  }

  /** What has to be fetched next of a language, if anything. */
  private missing(lang: Language): LoadTexts | undefined {
    const loaded = this.loaded().get(lang);
    return loaded ? this.reader && loaded.more[this.reader] : files[lang];
  }
}

function* leaves(tree: Tree, path = ''): Generator<[string, string]> {
  for (const [key, branch] of Object.entries(tree)) {
    if (typeof branch === 'string') {
      yield [path + key, branch];
    } else {
      yield* leaves(branch, `${path}${key}.`);
    }
  }
}
