import { Injectable, Signal, WritableSignal, inject, signal } from '@angular/core';

import type { Bit } from '../../../contract/basics';
import type { SavedTask, TaskDetail } from '../../../contract/tasks';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { FailedChanges } from '../../core/failed-changes';
import { Auth } from '../../session/auth';
import { RequestFailure, shownFailure } from '../../session/failure-styles';
import { Translations } from '../../startup/translations';
import { TaskSrv } from '../../stores/task-srv';
import { DialogBoxService } from '../dialogs/dialog-box-service';

type TaskState = Pick<SavedTask, 'id' | 'done'>;

/**
 * Marks tasks as done or not done. The change is visible at once wherever the task is shown. If the request fails, the
 * task returns to the status that the service has, and the user sees the reason.
 */
@Injectable({ providedIn: 'root' })
export class TaskTicks {
  private readonly auth = inject(Auth);
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly failedChanges = inject(FailedChanges);
  private readonly taskSrv = inject(TaskSrv);
  private readonly translations = inject(Translations);
  /** The status that the user has chosen, by the id of the task, while a request is running. */
  private readonly wishes = signal<ReadonlyMap<number, WritableSignal<Bit>>>(new Map());

  doneOf({ id, done }: TaskState): Bit {
    return this.wishes().get(id)?.() ?? done;
  }

  async toggle(task: TaskState): Promise<void> {
    const { id } = task;
    const done = this.doneOf(task) === '1' ? '0' : '1';
    const underWay = this.wishes().get(id);
    if (underWay) {
      // The user has changed the status again. `fulfil` sends it after the response to the current request.
      underWay.set(done);
      return;
    }
    const wish = signal<Bit>(done);
    this.wishes.update((wishes) => new Map(wishes).set(id, wish));
    await this.fulfil(id, wish);
  }

  private async fulfil(id: number, wish: Signal<Bit>): Promise<void> {
    let failure: RequestFailure | undefined;
    for (let sent: Bit | undefined; sent !== wish();) {
      sent = wish();
      failure = await this.save(id, sent);
    }
    this.wishes.update((wishes) => new Map([...wishes].filter(([other]) => other !== id)));
    if (failure && !this.auth.hasRunOut()) {
      void this.dialogBoxService.showError(failure.error);
      this.failedChanges.tell();
    }
  }

  private async save(id: number, done: Bit): Promise<RequestFailure | undefined> {
    try {
      this.tell(await this.taskSrv.setDone(id, done));
      return undefined;
    } catch (thrown) {
      const failure = shownFailure(thrown, this.translations);
      return (await this.look(id)) !== done ? failure : undefined;
    }
  }

  /**
   * Loads the task after a failure. The request may have succeeded although its response was lost, or another user may
   * have changed the task.
   */
  private async look(id: number): Promise<Bit | undefined> {
    try {
      const task = await this.taskSrv.find(id);
      this.tell(task);
      return task.done;
    } catch {
      return undefined;
    }
  }

  private tell({ id, done, doneby_name }: SavedTask | TaskDetail): void {
    this.contentSynchronizer.broadcast('itemChanged', { type: 'task', id, done, doneby_name });
  }
}
