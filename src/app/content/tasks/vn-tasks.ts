/*
 * Shows a box's tasks and its task scheduler as tabs of one page. The open page determines which
 * tab is shown, and the list gets its tasks through `TaskTemplates`, not straight from the service
 * that requests them.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { TASKS, TASK_SCHEDULER, appWith } from '../../core/apps';
import { OpenPage } from '../../core/open-page';
import { TranslatePipe } from '../../startup/translate-pipe';
import { boxList } from '../../stores/box-list';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { VnTabs } from '../../ui/vn-tabs';
import { TaskTemplates } from './scheduler/task-templates';
import { VnTaskScheduler } from './scheduler/vn-task-scheduler';
import { VnTaskDetails } from './vn-task-details';
import { VnTaskFilters, taskFilters } from './vn-task-filters';

const tabs = [
  { id: '', name: 'Tasks', creates: [TASKS] },
  { id: 'scheduler', name: 'Task Scheduler', creates: [TASK_SCHEDULER] },
] as const;

/** The tasks of the open box, with a tab for the templates of recurring tasks. */
@Component({
  selector: 'vn-tasks',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnTabs, VnTaskDetails, VnTaskFilters, VnTaskScheduler],
  templateUrl: './vn-tasks.html',
  styleUrl: './vn-tasks.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTasks {
  private readonly taskTemplates = inject(TaskTemplates);
  protected readonly app = appWith(TASKS);
  protected readonly openPage = inject(OpenPage);
  protected readonly tabs = tabs;
  /**
   * Fields are initialised in order, so `openPage` has to stay above this one.
   */
  protected readonly shown = this.openPage.oneOf(tabs);
  /**
   * The filter names are the same six that `VnTaskFilters` writes into the list's choice. A filter
   * added there has to be in `taskFilters` to be named here too.
   */
  protected readonly list = boxList('task', (objid, query) => this.taskTemplates.listTasks(objid, query), {
    filterNames: taskFilters,
  });
}
