import { computed, untracked } from '@angular/core';

import type { PlanWords } from '../core/plan-words';
import { Edited, Editing } from '../ui/forms/editing';

/** Edits an existing event or task. `vn-plan` renders its `form`, as it does for new events and tasks. */
export class PlanEditing<
  Words extends PlanWords,
  Form extends { words: () => Words },
> extends Editing<Words> {
  readonly form = computed(() => {
    const { before, words } = this.start();
    return untracked(() => new this.Form(before, words));
  });
  override readonly words = computed(() => this.form().words());

  constructor(
    private readonly Form: new (before: Words, words: Words) => Form,
    planned: Omit<Edited<Words, Words>, 'words' | 'name'>,
  ) {
    super({ ...planned, words: (words) => words, name: ({ title }) => title });
  }
}
