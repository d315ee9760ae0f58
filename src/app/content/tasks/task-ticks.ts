import { Injectable, inject } from '@angular/core';

import type { Bit } from '../../../contract/basics';
import type { Task } from '../../../contract/tasks';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { shownFailure } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';
import { sessionSignal } from '../../session/session-scope';
import { Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { TaskSrv } from './task-srv';

type Ticked = Pick<Task, 'id' | 'done'>;

/**
 * Ticks tasks off, and takes that back. It shows at once wherever the task does; what could not be saved is as it was
 * before, and the user is told why.
 */
@Injectable({ providedIn: 'root' })
export class TaskTicks {
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly taskSrv = inject(TaskSrv);
  private readonly translations = inject(Translations);
  /** What is on its way, by the task's id. */
  private readonly wanted = sessionSignal<ReadonlyMap<number, Bit>>(new Map());

  doneOf({ id, done }: Ticked): Bit {
    return this.wanted().get(id) ?? done;
  }

  async toggle(task: Ticked): Promise<void> {
    const { id } = task;
    const isUnderWay = this.wanted().has(id);
    const done = this.doneOf(task) === '1' ? '0' : '1';
    this.wanted.update((wanted) => new Map(wanted).set(id, done));
    // Who changes his mind meanwhile is heard as soon as the answer has come.
    if (!isUnderWay) {
      await this.save(id);
    }
  }

  private async save(id: number): Promise<void> {
    const checkSession = holdSession();
    try {
      for (let sent: Bit | undefined; sent !== this.wanted().get(id);) {
        sent = this.wanted().get(id)!;
        const { done, doneby_name } = await this.taskSrv.setDone(id, sent);
        checkSession();
        this.contentSynchronizer.broadcast('itemChanged', { type: 'task', id, done, doneby_name });
      }
    } catch (failure) {
      const told = shownFailure(failure, this.translations.get('NOTIFICATIONS.ON_ERROR'));
      if (this.wanted().has(id)) {
        void this.dialogBoxService.showError(told.error);
      }
    } finally {
      this.wanted.update((wanted) => new Map([...wanted].filter(([other]) => other !== id)));
    }
  }
}
