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

/** A key that stands in the text files; a key put together at run time has to be cast to it. */
export type TextKey = KeyOf<typeof ItalianTexts>;

const files: Record<Language, () => Promise<{ default: Tree }>> = {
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
  private readonly loaded = signal<ReadonlyMap<Language, ReadonlyMap<string, string>>>(new Map());
  private readonly current = signal<Language>(FALLBACK);
  private wanted: Language = FALLBACK;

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
    if (arrived && lang === this.wanted) {
      this.current.set(lang);
      this.document.documentElement.lang = lang;
      localStorage.setItem(STORED_LANGUAGE, lang);
    }
    return arrived;
  }

  get(key: TextKey): string {
    const loaded = this.loaded();
    const text = loaded.get(this.current())?.get(key) ?? loaded.get(FALLBACK)?.get(key);
    if (text === undefined && !loaded.has(FALLBACK)) {
      // Fetched for its first gap only: most readers of the other language never need it.
      void this.load(FALLBACK);
      return '';
    }
    return text ?? key;
  }

  private async load(lang: Language): Promise<boolean> {
    if (!this.loaded().has(lang)) {
      const file = await files[lang]().catch(() => undefined);
      if (!file) {
        return false;
      }
      const texts = new Map(leaves(file.default));
      this.loaded.update((loaded) => new Map(loaded).set(lang, texts));
    }
    return true;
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
