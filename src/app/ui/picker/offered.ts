import { computed, effect } from '@angular/core';

import { Loading } from '../../core/loading';
import type { Pickable, Source } from './pickable';

/** More would take a slow device too long to draw, and anybody too long to read. */
const MOST_OFFERED = 50;
/** The service is not asked for fewer: nearly everything would fit. */
const FIRST_LETTERS = 3;
/** Between two letters of somebody who types. */
const PAUSE = 200;

/** What a picker offers: all that fits its text and was not picked yet. */
export class Offered<Thing> {
  /** What the service has found. */
  readonly answer = new Loading<{ text: string; things: readonly Thing[] }>();

  private readonly words = computed(() => this.text().trim().toLowerCase());
  private readonly rows = computed(() => {
    const source = this.source();
    const things = typeof source === 'function' ? this.answer.answer()?.things : source;
    return (things ?? []).map((thing) => {
      const { name, detail = '', image, id } = this.shown(thing);
      return { thing, id, name, detail, image, words: `${name} ${detail}`.toLowerCase() };
    });
  });
  private readonly fitting = computed(() => {
    const picked = new Set(this.picked().map((thing) => this.shown(thing).id));
    // The service may know more of them than what is shown.
    const words = this.answer.answer()?.text === this.words() ? [] : this.words().split(/\s+/);
    return this.rows().filter(
      (row) => !picked.has(row.id) && words.every((word) => row.words.includes(word)),
    );
  });

  readonly list = computed(() => this.fitting().slice(0, MOST_OFFERED));
  /** What there is to say below them. */
  readonly note = computed(() => {
    const source = this.source();
    if (!source) {
      return 'awaited';
    }
    const isAsked = typeof source === 'function';
    if (isAsked && this.words().length < FIRST_LETTERS) {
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
    private readonly source: () => Source<Thing> | undefined,
    private readonly shown: (thing: Thing) => Pickable,
    private readonly picked: () => readonly Thing[],
    private readonly text: () => string,
    private readonly growing: () => boolean,
  ) {
    effect((onCleanup) => {
      const find = this.source();
      const text = this.words();
      if (typeof find === 'function' && text.length >= FIRST_LETTERS) {
        const ask = () => this.answer.ask(async () => ({ text, things: await find(text) }));
        const timer = setTimeout(() => void ask(), PAUSE);
        onCleanup(() => clearTimeout(timer));
      }
    });
  }
}
