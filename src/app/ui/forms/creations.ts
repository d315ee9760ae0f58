import { Injectable, inject } from '@angular/core';

import { changesIn } from '../../core/beside-others';
import type { Create } from '../../core/once';
import { WritingScope } from '../../session/session-scope';

/** Something that is to be created, through all tries and forms that this takes. */
export class Creation<Words, Thing> {
  private madeWith?: Words;

  constructor(private readonly create: Create<Words, Thing>) {}

  /** Tells the words of the thing as well: an earlier try may have worked after all, before they were corrected. */
  async run(words: Words): Promise<{ thing: Thing; words: Words }> {
    this.madeWith = words;
    const thing = await this.create(words, () => (this.madeWith = words));
    return { thing, words: this.madeWith };
  }
}

/**
 * Those that got no answer, and may have worked all the same. Whoever writes the very same once more, in another form, goes
 * on with the former try, which finds that out.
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
