/*
 * Watches the task id from the app opening and shows that task in a dialog whose code is loaded on
 * demand. When the dialog returns a truthy result, the router goes to the task app of the box open
 * at that time.
 */
import { Injectable, effect, inject, untracked } from '@angular/core';

import { TASKS, appWith } from '../core/apps';
import { BoxSyncService } from '../core/box-sync-service';
import { StateRouter } from '../session/state-router';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { AppOpening } from './app-opening';

/** Opens the task that the URL names as a dialog above the task list. Closing it leads to the list. */
@Injectable({ providedIn: 'root' })
export class TaskAddress {
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly stateRouter = inject(StateRouter);

  constructor() {
    const { taskToShow } = inject(AppOpening);
    effect(() => {
      const taskId = taskToShow();
      if (taskId) {
        // Without untracked, signals read while the dialog opens would become dependencies of the
        // effect, and a change in them could open the task again.
        untracked(() => void this.show(taskId));
      }
    });
  }

  private async show(taskId: number): Promise<void> {
    const load = () => import('../content/tasks/form/vn-task-dialog').then((m) => m.VnTaskDialog);
    if (await this.dialogBoxService.open(load, { taskId })) {
      const box = { type: 'context', uid: this.boxSyncService.value()!.objid };
      // Replaces the history entry of the task, so that going back doesn't lead to it again.
      const extras = { replaceUrl: true };
      await this.stateRouter.go('vontrelApp.context.app', { ...box, appname: appWith(TASKS).uri }, extras);
    }
  }
}
