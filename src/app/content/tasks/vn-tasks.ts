import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import type { AppRecord } from '../../core/app-record';
import { Appdatasynch } from '../../core/appdatasynch';
import { TASKS, apps, taskScheduler } from '../../core/apps';
import { TranslatePipe } from '../../startup/translate-pipe';
import { boxList } from '../../stores/box-list';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { VnTabs } from '../../ui/vn-tabs';
import { TaskTemplates } from './scheduler/task-templates';
import { VnTaskScheduler } from './scheduler/vn-task-scheduler';
import { VnTaskDetails } from './vn-task-details';
import { VnTaskFilters } from './vn-task-filters';

/** What is to be done in the open box, and what of it comes back again and again. */
@Component({
  selector: 'vn-tasks',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnTabs, VnTaskDetails, VnTaskFilters, VnTaskScheduler],
  templateUrl: './vn-tasks.html',
  styleUrl: './vn-tasks.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTasks {
  private readonly taskTemplates = inject(TaskTemplates);
  private readonly part = inject(Appdatasynch).part;

  protected readonly app = apps[TASKS];
  protected readonly scheduler = taskScheduler;
  protected readonly tabs = [this.app, this.scheduler];
  protected readonly list = boxList('task', (objid, query) => this.taskTemplates.listTasks(objid, query));
  protected readonly shown = computed(() => this.part() ?? this.app);

  protected show(tab: AppRecord): void {
    this.part.set(tab === this.app ? undefined : tab);
  }
}
