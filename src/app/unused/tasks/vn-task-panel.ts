/*
 * Lists tasks as cards, with the details on the left and a `VnTaskMenu` beside them. `boxList`
 * gets the tasks through `TaskSrv`, and the resulting `list` feeds both the card list and the
 * check that shows a placeholder when there are none.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { VnTaskDetails } from '../../content/tasks/vn-task-details';
import { TASKS, appWith } from '../../core/apps';
import { TranslatePipe } from '../../startup/translate-pipe';
import { boxList } from '../../stores/box-list';
import { TaskSrv } from '../../stores/task-srv';
import { VnCardList } from '../../ui/lists/vn-card-list';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnTaskMenu } from './vn-task-menu';

/** The latest tasks of the open box, each with its menus. */
@Component({
  selector: 'vn-task-panel',
  imports: [TranslatePipe, VnCardList, VnCardOf, VnEmpty, VnTaskDetails, VnTaskMenu],
  template: `
    <vn-card-list view="list" [list]="list" [card]="card" />
    @if (list.isEmpty()) {
      <vn-empty [icon]="icon" [heading]="'INSIDE_PAGE.SUMMARY_PLACE.NO_TASKS' | translate" />
    }
    <ng-template #card [vnCardOf]="list" let-task>
      <div>
        <vn-task-details [data]="task" />
        <vn-task-menu [task]="task" />
      </div>
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }

    div {
      display: flex;
      align-items: center;
    }

    vn-task-details {
      flex: 1;
      min-width: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskPanel {
  private readonly taskSrv = inject(TaskSrv);

  /**
   * The arrow function calls `listTasks` on its service. Passing the bare method would lose its
   * `this`.
   */
  protected readonly list = boxList('task', (objid, query) => this.taskSrv.listTasks(objid, query), {
    isPreview: true,
  });
  /**
   * Looked up once, since it depends on a constant and not on the open box.
   */
  protected readonly icon = appWith(TASKS).icon;
}
