import { Injectable, inject } from '@angular/core';

import { readStored } from '../../session/stored';
import { UnsentWords } from './unsent-words';

const storageKey = (form: string) => `words of ${form}`;

/**
 * Stores unsaved input of forms that were removed without a question, for example because the session expired. The
 * input is restored when the same form opens again.
 */
@Injectable({ providedIn: 'root' })
export class TakenWords {
  private readonly kept = new Map<string, readonly object[]>();

  constructor() {
    inject(UnsentWords).add(() =>
      [...this.kept.values()].some((all) => all.length > 0) ? [{ kind: 'MISC.UNSAVED_TITLE' }] : [],
    );
  }

  /** `outliveReload` also writes the input to the browser's session storage. Only for input without secrets. */
  keep(form: string, words: object, outliveReload = false): void {
    this.kept.set(form, [...(this.kept.get(form) ?? []), words]);
    if (outliveReload) {
      sessionStorage.setItem(storageKey(form), JSON.stringify(words));
    }
  }

  /** Removes stored input that the service has saved in the meantime. */
  drop(form: string, words: object): void {
    this.kept.set(form, this.kept.get(form)?.filter((other) => other !== words) ?? []);
  }

  has(form: string): boolean {
    return this.find(form) !== undefined;
  }

  /**
   * Returns the latest stored input of a form and removes it from the store. The next call returns the input stored
   * before it.
   */
  giveBack<Words extends object>(form: string): Words | undefined {
    const words = this.find(form);
    this.kept.set(form, this.kept.get(form)?.slice(0, -1) ?? []);
    sessionStorage.removeItem(storageKey(form));
    return words as Words | undefined;
  }

  private find(form: string): object | undefined {
    return this.kept.get(form)?.at(-1) ?? readStored<object>(storageKey(form), {}, sessionStorage);
  }
}
