import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { Appdatasynch } from '../../core/appdatasynch';
import { TASKS, apps, taskScheduler } from '../../core/apps';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { boxList } from '../box-list';
import { VnTaskScheduler } from './scheduler/vn-task-scheduler';
import { TaskSrv } from './task-srv';
import { VnTaskDetails } from './vn-task-details';

/** What is to be done in the open box, and what of it comes back again and again. */
@Component({
  selector: 'vn-tasks',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnTaskDetails, VnTaskScheduler],
  templateUrl: './vn-tasks.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTasks {
  private readonly taskSrv = inject(TaskSrv);
  private readonly part = inject(Appdatasynch).part;

  protected readonly app = apps[TASKS];
  protected readonly list = boxList('task', (objid, query) => this.taskSrv.listTasks(objid, query));
  protected readonly isScheduler = computed(() => this.part() === taskScheduler);

  protected show(isScheduler: boolean): void {
    this.part.set(isScheduler ? taskScheduler : undefined);
  }
}
