import { Injectable, inject } from '@angular/core';

import { changesIn } from '../../core/beside-others';
import type { Create } from '../../core/once';
import { WritingScope } from '../../session/session-scope';

/**
 * Creates a single thing. Retries continue the same creation, even from a reopened form, so that no duplicate is made.
 */
export class Creation<Words, Thing> {
  private madeWith?: Words;

  constructor(private readonly create: Create<Words, Thing>) {}

  /**
   * Returns the thing, and the field values that it was created with. These may be older than `words`: an earlier
   * attempt can turn out to have worked, although the user has corrected the text since.
   */
  async run(words: Words): Promise<{ thing: Thing; words: Words }> {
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

  keep<Words extends object>(form: string, words: Words, creation: Creation<Words, unknown>): void {
    this.lost.push({ form, words, creation });
  }

  take<Words extends object, Thing>(form: string, words: Words): Creation<Words, Thing> | undefined {
    const found = this.lost.find((one) => one.form === form && !changesIn<object>(one.words, words));
    this.lost = this.lost.filter((one) => one.creation !== found?.creation);
    return found?.creation as Creation<Words, Thing> | undefined;
  }
}
