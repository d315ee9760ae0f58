import { Injectable } from '@angular/core';

import { changesIn } from '../../core/merge-changes';
import type { Created } from '../../core/once';

/** Creates a record. Resolves to `undefined` if a later form waits for the same request. */
export type Creation<Values, Item> = (values: Values) => Promise<Created<Values, Item> | undefined>;

/**
 * Stores creations that have failed, but may have worked. When a form submits the same values again, it continues
 * with the stored creation, which finds the existing record and creates no duplicate.
 */
@Injectable({ providedIn: 'root' })
export class LostCreations {
  private lost: { form: string; values: object; creation: unknown }[] = [];

  keep<Values extends object>(form: string, values: Values, creation: Creation<Values, unknown>): void {
    this.lost.push({ form, values, creation });
  }

  take<Values extends object, Item>(form: string, values: Values): Creation<Values, Item> | undefined {
    const found = this.lost.find((entry) => entry.form === form && !changesIn<object>(entry.values, values));
    this.drop(found?.creation);
    return found?.creation as Creation<Values, Item> | undefined;
  }

  /** Called once a creation has done its work, so that equal values create another record. */
  drop(creation: unknown): void {
    this.lost = this.lost.filter((entry) => entry.creation !== creation);
  }
}
