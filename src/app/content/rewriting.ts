import { computed, linkedSignal } from '@angular/core';

import { changesIn } from '../core/beside-others';

/** The words of a thing in a form, while others may be changing them too. */
export class Rewriting<Words extends object, Thing = Words> {
  private readonly latest = linkedSignal(() => this.thing());
  /** What the form began with, or has saved last. */
  readonly before = linkedSignal(() => this.wordsOf(this.latest()));
  readonly words = linkedSignal(() => this.wordsOf(this.latest()));
  readonly changes = computed(() => changesIn(this.before(), this.words()));

  constructor(
    private readonly thing: () => Thing,
    private readonly wordsOf: (thing: Thing) => Words,
  ) {}

  write(words: Partial<Words> | undefined): void {
    this.words.update((before) => ({ ...before, ...words }));
  }

  /** Whoever has begun to write already goes on with what was there. */
  async readAnew(find: Promise<Thing | undefined>): Promise<void> {
    const now = await find.catch(() => undefined);
    if (now && !this.changes()) {
      this.latest.set(now);
    }
  }
}
