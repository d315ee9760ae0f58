import { inject } from '@angular/core';

import { WritingScope } from '../session/session-scope';

/**
 * What was to be created and failed may be there all the same. Whoever tries once more, also in another dialog, goes on
 * with the try before, which finds that out.
 */
export class FailedTries<Try> {
  private readonly tries = new Map<string, Try>();

  constructor() {
    inject(WritingScope).join(() => this.tries.clear());
  }

  /** `where` tells those of one place, such as a box, from those of others. */
  async run<Made>(where: string, begin: () => Try, run: (one: Try) => Promise<Made>): Promise<Made> {
    const one = this.tries.get(where) ?? begin();
    this.tries.delete(where);
    try {
      return await run(one);
    } catch (failure) {
      this.tries.set(where, one);
      throw failure;
    }
  }
}
