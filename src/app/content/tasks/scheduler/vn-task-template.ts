import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { TaskTemplate } from '../../../../contract/tasks';
import type { CreateData } from '../../../core/create-data';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';

/** Plans what comes back again and again. */
@Component({
  selector: 'vn-task-template',
  imports: [VnDialog],
  template: `<vn-dialog closable heading="Task Scheduler" (closed)="closed.emit($event)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskTemplate {
  readonly data = input<CreateData>();
  /** The one to change; none makes a new one. */
  readonly template = input<TaskTemplate>();
  readonly closed = output<unknown>();
}
