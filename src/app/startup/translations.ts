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
 * A key in the text files. Keys that are put together at run time have to be cast to this type. They don't work on
 * public pages, for which the build includes only texts whose complete key appears in the code.
 */
export type TextKey = KeyOf<typeof ItalianTexts>;

/** Who needs texts beyond those of the login page: visitors of other public pages, or signed-in users (`all`). */
type Reader = 'visitors' | 'all';

type LoadTexts = () => Promise<{ default: Tree; more?: MoreTexts }>;

/**
 * Functions that load the remaining texts of a language. The build splits each text file: its first part has only the
 * texts of the login page.
 */
type MoreTexts = Partial<Record<Reader, LoadTexts>>;

interface Loaded {
  readonly texts: ReadonlyMap<string, string>;
  readonly more: MoreTexts;
}

const files: Record<Language, LoadTexts> = {
  it: () => import('../../locales/locale-it.json'),
  en: () => import('../../locales/locale-en.json'),
};

/** The default language. It also provides the texts that another language lacks. */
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
   * The language that was chosen in this browser before, or else the browser's own (in the phone app: Italian).
   * `index.html` applies the same rule until the client has started.
   */
  preferred(): Language {
    const stored = localStorage.getItem(STORED_LANGUAGE);
    if (stored === 'it' || stored === 'en') {
      return stored;
    }
    return !this.isPhone && /^en\b/i.test(navigator.language) ? 'en' : FALLBACK;
  }

  /**
   * Loads the texts of a language and switches to it. Returns false if they can't be loaded; the language then stays as
   * it is.
   */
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

  /** Loads all texts that `reader` needs, now and whenever the language changes. */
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
      // Load the default texts only when one is missing in the current language: most readers never need them.
      void this.load(FALLBACK);
      return '';
    }
    // Some keys end in a value from the service. If there is no text for a new value, show the value itself.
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

  /** Returns the function that loads the next missing file of a language, or `undefined` if all are loaded. */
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
