import { Injectable, inject } from '@angular/core';

import { changesIn } from '../../core/beside-others';
import type { Create } from '../../core/once';
import { WritingScope } from '../../session/session-scope';

/** Creates a single record, however often `run` is called: a retry creates no duplicate, even from a reopened form. */
export class Creation<Values, Thing> {
  private madeWith?: Values;

  constructor(private readonly create: Create<Values, Thing>) {}

  /**
   * Returns the record, and the field values that it was created with. They differ from `words` if an earlier attempt
   * has created the record after all, and the user has changed the text since.
   */
  async run(words: Values): Promise<{ thing: Thing; words: Values }> {
    this.madeWith = words;
    const thing = await this.create(words, () => (this.madeWith = words));
    return { thing, words: this.madeWith };
  }
}

/**
 * Stores creations that got no response, but may have worked. When a form submits the same values again, it continues
 * with the stored creation, which finds the existing record and creates no duplicate.
 */
@Injectable({ providedIn: 'root' })
export class LostCreations {
  private lost: { form: string; words: object; creation: unknown }[] = [];

  constructor() {
    inject(WritingScope).join(() => (this.lost = []));
  }

  keep<Values extends object>(form: string, words: Values, creation: Creation<Values, unknown>): void {
    this.lost.push({ form, words, creation });
  }

  take<Values extends object, Thing>(form: string, words: Values): Creation<Values, Thing> | undefined {
    const found = this.lost.find((entry) => entry.form === form && !changesIn<object>(entry.words, words));
    this.lost = this.lost.filter((entry) => entry.creation !== found?.creation);
    return found?.creation as Creation<Values, Thing> | undefined;
  }
}
