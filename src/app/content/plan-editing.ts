import { computed, untracked } from '@angular/core';

import type { PlanWords } from '../core/plan-words';
import { Edited, Editing } from '../ui/forms/editing';
import type { PlanForm } from './plan-form';

/** Changes what was planned. Its fields are those of whoever plans: `vn-plan` shows its `form`. */
export class PlanEditing extends Editing<PlanWords> {
  readonly form = computed(() => {
    const { before, words } = this.start();
    return untracked(() => new this.Form(before, words));
  });
  override readonly words = computed(() => this.form().words());

  constructor(
    private readonly Form: new (before: PlanWords, words: PlanWords) => PlanForm,
    planned: Omit<Edited<PlanWords, PlanWords>, 'words' | 'name'>,
  ) {
    super({ ...planned, words: (words) => words, name: ({ title }) => title });
  }
}
