import { computed, untracked } from '@angular/core';

import type { PlanValues } from '../core/plan-values';
import { Edited, Editing } from '../ui/forms/editing';

/** Edits an existing event or task. `vn-plan` renders its `form`, as it does for new events and tasks. */
export class PlanEditing<
  Values extends PlanValues,
  Form extends { values: () => Values },
> extends Editing<Values> {
  readonly form = computed(() => {
    const { before, values } = this.start();
    return untracked(() => new this.Form(before, values));
  });
  override readonly values = computed(() => this.form().values());

  constructor(
    private readonly Form: new (before: Values, values: Values) => Form,
    planned: Omit<Edited<Values, Values>, 'values' | 'name' | 'isStorable'>,
  ) {
    super({ ...planned, values: (values) => values, name: ({ title }) => title, isStorable: true });
  }
}
