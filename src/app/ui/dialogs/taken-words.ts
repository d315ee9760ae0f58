import { Injectable, inject } from '@angular/core';

import { WritingScope } from '../../session/session-scope';

/** What stood in forms that were taken away with their session. Whoever opens one of them again goes on with it. */
@Injectable({ providedIn: 'root' })
export class TakenWords {
  private readonly kept = new Map<string, object>();

  constructor() {
    inject(WritingScope).join(() => this.kept.clear());
  }

  keep(form: string, words: object): void {
    this.kept.set(form, words);
  }

  has(form: string): boolean {
    return this.kept.has(form);
  }

  /** Once: from then on the form itself has them. */
  giveBack<Words extends object>(form: string): Words | undefined {
    const words = this.kept.get(form);
    this.kept.delete(form);
    return words as Words | undefined;
  }
}
