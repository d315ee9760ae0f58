import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { TaskDetail } from '../../../../contract/tasks';

/** What was handed in for a homework: to its teacher all of it, to a student the own answers and the way to a further one. */
@Component({
  selector: 'vn-homework-answers',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnHomeworkAnswers {
  readonly task = input.required<TaskDetail>();
}
