import { computed, effect, untracked } from '@angular/core';

import { Loading } from '../../core/loading';
import { rankOf, spaced } from './closeness';
import type { Pickable, Source } from './pickable';

/** Maximum number of suggestions. More would be slow to render and too long to read. */
const MOST_OFFERED = 50;
/** Number of characters before the service is asked. Fewer would match nearly everything. */
const MIN_LENGTH = 3;
/** Debounce time in milliseconds between typing and the request. */
const DEBOUNCE_TIME = 200;

/** Suggestions of a picker: everything that matches the typed text and is not selected yet, best matches first. */
export class Offered<Item> {
  /** Latest search by the service, with its text and result. */
  readonly answer = new Loading<{ text: string; items: readonly Item[] }>();

  private readonly words = computed(() => this.text().trim().toLowerCase());
  private readonly rows = computed(() => {
    const source = this.source();
    const items = typeof source === 'function' ? this.answer.answer()?.items : source;
    return (items ?? []).map((item) => {
      const { name, detail = '', image, id } = this.shown(item);
      const text = `${name} ${detail}`;
      const words = { name: spaced(name), nameAndDetail: spaced(text) };
      return { item, id, name, detail, image, text: text.toLowerCase(), words };
    });
  });
  private readonly fitting = computed(() => {
    const picked = new Set(this.picked().map((item) => this.shown(item).id));
    // Don't filter results that the service has found for this very text: it may search fields that are not shown.
    const words = this.answer.answer()?.text === this.words() ? [] : this.words().split(/\s+/);
    const typed = spaced(this.words());
    return this.rows()
      .filter((row) => !picked.has(row.id) && words.every((word) => row.text.includes(word)))
      .map((row) => ({ ...row, rank: rankOf(row.words, typed) }))
      .sort((one, other) => one.rank - other.rank);
  });

  readonly list = computed(() => this.fitting().slice(0, MOST_OFFERED));
  /**
   * Note below the suggestions: `awaited` while loading, `failed`, `more` if the list was cut, or `none` if nothing
   * matches.
   */
  readonly note = computed(() => {
    const source = this.source();
    if (!source) {
      return 'awaited';
    }
    const isAsked = typeof source === 'function';
    if (isAsked && this.words().length < MIN_LENGTH) {
      return undefined;
    }
    if (isAsked && this.answer.failure()) {
      return 'failed';
    }
    if (isAsked && this.answer.answer()?.text !== this.words()) {
      return 'awaited';
    }
    if (this.fitting().length > MOST_OFFERED) {
      return 'more';
    }
    if (this.words() && this.fitting().length === 0) {
      return this.growing() ? 'awaited' : 'none';
    }
    return undefined;
  });

  constructor(
    private readonly source: () => Source<Item> | undefined,
    private readonly shown: (item: Item) => Pickable,
    private readonly picked: () => readonly Item[],
    private readonly text: () => string,
    private readonly growing: () => boolean,
  ) {
    effect((onCleanup) => {
      const find = this.source();
      const text = this.words();
      const typed = untracked(this.text).trim();
      if (typeof find === 'function' && text.length >= MIN_LENGTH) {
        const ask = () => this.answer.ask(async () => ({ text, items: await find(typed) }));
        const timer = setTimeout(() => void ask(), DEBOUNCE_TIME);
        onCleanup(() => clearTimeout(timer));
      }
    });
  }
}
