import { Injectable } from '@angular/core';

import { changesIn } from '../../core/merge-changes';
import type { HandedOn } from '../../core/once';

/**
 * Stores creations that have failed, but may have worked. When a form submits the same values again, it continues
 * with the stored creation, which finds the existing record and creates no duplicate.
 */
@Injectable({ providedIn: 'root' })
export class LostCreations {
  private lost: { form: string; values: object; creation: unknown }[] = [];

  keep<Values extends object>(form: string, values: Values, creation: HandedOn<Values, unknown>): void {
    this.lost.push({ form, values, creation });
  }

  take<Values extends object, Item>(form: string, values: Values): HandedOn<Values, Item> | undefined {
    const found = this.lost.find((entry) => entry.form === form && !changesIn<object>(entry.values, values));
    this.drop(found?.creation);
    return found?.creation as HandedOn<Values, Item> | undefined;
  }

  /** Called once a creation has done its work, so that equal values create another record. */
  drop(creation: unknown): void {
    this.lost = this.lost.filter((entry) => entry.creation !== creation);
  }
}
