import { Injectable, inject } from '@angular/core';

import { WritingScope } from '../../session/session-scope';
import { readStored } from '../../session/stored';

const storageKey = (form: string) => `words of ${form}`;

/** What stood in forms that were taken away before it was saved. Whoever opens one of them again goes on with it. */
@Injectable({ providedIn: 'root' })
export class TakenWords {
  private readonly kept = new Map<string, readonly object[]>();

  constructor() {
    inject(WritingScope).join(() => this.kept.clear());
  }

  /** Words that may lie in the browser, for want of secrets, can outlive a reload as well. */
  keep(form: string, words: object, outliveReload = false): void {
    this.kept.set(form, [...(this.kept.get(form) ?? []), words]);
    if (outliveReload) {
      sessionStorage.setItem(storageKey(form), JSON.stringify(words));
    }
  }

  /** Words that were kept have been saved after all. */
  drop(form: string, words: object): void {
    this.kept.set(form, this.kept.get(form)?.filter((other) => other !== words) ?? []);
  }

  has(form: string): boolean {
    return this.find(form) !== undefined;
  }

  /** Once: from then on the form itself has them. Where several were taken away, the next one has those before. */
  giveBack<Words extends object>(form: string): Words | undefined {
    const words = this.find(form);
    this.kept.set(form, this.kept.get(form)?.slice(0, -1) ?? []);
    sessionStorage.removeItem(storageKey(form));
    return words as Words | undefined;
  }

  private find(form: string): object | undefined {
    return this.kept.get(form)?.at(-1) ?? readStored<object>(storageKey(form), sessionStorage);
  }
}
