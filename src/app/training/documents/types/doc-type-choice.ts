import { Signal, computed, inject } from '@angular/core';

import type { DocTypesReply } from '../../../../contract/training';
import { Loading } from '../../../core/loading';
import { OpenPage } from '../../../core/open-page';

/** Loads the doc types of the open category, for a form where the user chooses among them. */
export class DocTypeChoice {
  private readonly visit = inject(OpenPage).visit;

  readonly loading = new Loading<
    DocTypesReply & { category: number; visit: number }
  >().reloadAfterFailedChange();
  /** Settles when the latest request has succeeded or failed. */
  asked: Promise<void> = Promise.resolve();

  /** The doc types that were loaded last. They stay available while new ones are loading. */
  readonly known = computed(() => {
    const answer = this.loading.answer();
    return answer && answer.category === this.category() ? answer.items : undefined;
  });
  /**
   * The same doc types, but undefined if they were loaded before the user navigated to this URL: the URL may name a doc
   * type that a colleague has created since.
   */
  readonly current = computed(() =>
    this.loading.answer()?.visit === this.visit() ? this.known() : undefined,
  );

  /** `category` is the id of the open one. `request` returns its doc types. */
  constructor(
    private readonly category: Signal<number | undefined>,
    private readonly request: (category: number) => Promise<DocTypesReply>,
  ) {}

  /** Called by each tab and each dialog that opens, since colleagues may have added doc types. */
  load(): Promise<void> {
    const [category, visit] = [this.category(), this.visit()];
    if (category !== undefined) {
      this.asked = this.loading.ask(async () => ({ ...(await this.request(category)), category, visit }));
    }
    return this.asked;
  }
}
