import { Injectable, inject } from '@angular/core';

import { changesIn } from '../../core/beside-others';
import type { Create } from '../../core/once';
import { WritingScope } from '../../session/session-scope';

/**
 * Creates a single thing. Retries continue the same creation, even from a reopened form, so that no duplicate is made.
 */
export class Creation<Values, Thing> {
  private madeWith?: Values;

  constructor(private readonly create: Create<Values, Thing>) {}

  /**
   * Returns the thing, and the field values that it was created with. These may be older than `words`: an earlier
   * attempt can turn out to have worked, although the user has corrected the text since.
   */
  async run(words: Values): Promise<{ thing: Thing; words: Values }> {
    this.madeWith = words;
    const thing = await this.create(words, () => (this.madeWith = words));
    return { thing, words: this.madeWith };
  }
}

/**
 * Creations that got no response, but may have worked. If another form submits the same values again, it continues the
 * earlier creation, which finds the existing thing instead of making a duplicate.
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
