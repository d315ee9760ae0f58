import { Injectable, Signal, WritableSignal, inject, signal } from '@angular/core';

import type { Bit } from '../../../contract/basics';
import type { Task } from '../../../contract/tasks';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { RequestFailure, shownFailure } from '../../session/failure-styles';
import { sessionSignal } from '../../session/session-scope';
import { Translations } from '../../startup/translations';
import { TaskSrv } from '../../stores/task-srv';
import { DialogBoxService } from '../dialogs/dialog-box-service';

type Ticked = Pick<Task, 'id' | 'done'>;

/**
 * Ticks tasks off, and takes that back. It shows at once wherever the task can be ticked; what could not be saved is
 * then as the service has it, and the user is told why.
 */
@Injectable({ providedIn: 'root' })
export class TaskTicks {
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly taskSrv = inject(TaskSrv);
  private readonly translations = inject(Translations);
  /** What is on its way, by the task's id. */
  private readonly wishes = sessionSignal<ReadonlyMap<number, WritableSignal<Bit>>>(new Map());

  doneOf({ id, done }: Ticked): Bit {
    return this.wishes().get(id)?.() ?? done;
  }

  async toggle(task: Ticked): Promise<void> {
    const { id } = task;
    const done = this.doneOf(task) === '1' ? '0' : '1';
    const underWay = this.wishes().get(id);
    if (underWay) {
      // Whoever changes their mind meanwhile is heard as soon as the answer has come.
      underWay.set(done);
      return;
    }
    const wish = signal<Bit>(done);
    this.wishes.update((wishes) => new Map(wishes).set(id, wish));
    await this.fulfil(id, wish);
  }

  private async fulfil(id: number, wish: Signal<Bit>): Promise<void> {
    // It ends with the session: the next user may have another wish for the same task.
    const isWanted = () => this.wishes().get(id) === wish;
    let failure: RequestFailure | undefined;
    for (let sent: Bit | undefined; isWanted() && sent !== wish();) {
      sent = wish();
      failure = await this.save(id, sent, isWanted);
    }
    if (isWanted()) {
      this.wishes.update((wishes) => new Map([...wishes].filter(([other]) => other !== id)));
      if (failure) {
        void this.dialogBoxService.showError(failure.error);
      }
    }
  }

  private async save(id: number, done: Bit, isWanted: () => boolean): Promise<RequestFailure | undefined> {
    try {
      this.tell(await this.taskSrv.setDone(id, done), isWanted);
      return undefined;
    } catch (thrown) {
      const failure = shownFailure(thrown, this.translations.get('NOTIFICATIONS.ON_ERROR'));
      return isWanted() && (await this.look(id, isWanted)) !== done ? failure : undefined;
    }
  }

  /** The answer may have got lost, and others may have been quicker. */
  private async look(id: number, isWanted: () => boolean): Promise<Bit | undefined> {
    try {
      const task = await this.taskSrv.find(id);
      this.tell(task, isWanted);
      return task.done;
    } catch (thrown) {
      if (isWanted() && !shownFailure(thrown, '').unanswered) {
        // Only the lists can tell whether it is gone. Where it is open, somebody may be writing about it.
        this.contentSynchronizer.broadcast('itemsOutdated', 'task');
      }
      return undefined;
    }
  }

  private tell({ id, done, doneby_name }: Task, isWanted: () => boolean): void {
    if (isWanted()) {
      this.contentSynchronizer.broadcast('itemChanged', { type: 'task', id, done, doneby_name });
    }
  }
}
