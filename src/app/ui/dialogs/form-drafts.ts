import { Injectable, inject } from '@angular/core';

import { readStored } from '../../session/stored';
import { UnsavedInput } from './unsaved-input';

const storageKey = (form: string) => `words of ${form}`;

/**
 * Stores unsaved input of forms that were removed without a question, for example because the session expired. The
 * input is restored when the same form opens again.
 */
@Injectable({ providedIn: 'root' })
export class FormDrafts {
  /** The drafts of each form, the latest one last. */
  private readonly drafts = new Map<string, readonly object[]>();

  constructor() {
    inject(UnsavedInput).add(() => {
      const forms = [...this.drafts].filter(([, drafts]) => drafts.length > 0);
      const areStored = forms.every(([form]) => storageKey(form) in sessionStorage);
      return forms.length > 0
        ? [{ kind: 'MISC.UNSAVED_TITLE', keptIn: areStored ? 'storage' : 'memory' }]
        : [];
    });
  }

  /** `outliveReload` also writes the input to the browser's session storage. Only for input without secrets. */
  keep(form: string, values: object, outliveReload = false): void {
    this.drafts.set(form, [...(this.drafts.get(form) ?? []), values]);
    if (outliveReload) {
      sessionStorage.setItem(storageKey(form), JSON.stringify(values));
    }
  }

  /** Removes stored input that the service has saved in the meantime. */
  drop(form: string, values: object): void {
    this.drafts.set(form, this.drafts.get(form)?.filter((other) => other !== values) ?? []);
  }

  has(form: string): boolean {
    return this.find(form) !== undefined;
  }

  /**
   * Returns the latest stored input of a form and removes it from the store. The next call returns the input stored
   * before it.
   */
  giveBack<Values extends object>(form: string): Values | undefined {
    const values = this.find(form);
    this.drafts.set(form, this.drafts.get(form)?.slice(0, -1) ?? []);
    sessionStorage.removeItem(storageKey(form));
    return values as Values | undefined;
  }

  private find(form: string): object | undefined {
    return this.drafts.get(form)?.at(-1) ?? readStored<object>(storageKey(form), {}, sessionStorage);
  }
}
