import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';

import type { Loading } from '../../../core/loading';
import { TaskTemplates } from './task-templates';

/** What comes back again and again: how often, and what is made of it. */
@Component({
  selector: 'vn-task-scheduler',
  template: `
    @for (template of taskTemplates.all(); track template.id) {
      <p>{{ template.name }}</p>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskScheduler {
  /** Of the tasks, with which they come. */
  readonly loading = input.required<Loading<true>>();

  protected readonly taskTemplates = inject(TaskTemplates);
}
