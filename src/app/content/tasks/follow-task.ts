import { WritableSignal, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { TaskAttachments } from '../../../contract/tasks';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { updated } from '../../session/with-defaults';

/** A task with its files, but without the message that contains it. */
export type WholeTask = TaskAttachments['attachments'];

/** Updates the task in `shown` whenever the user changes it, for example in a list. */
export function followTask(shown: WritableSignal<WholeTask | undefined>): void {
  inject(ContentSynchronizer)
    .on('itemChanged')
    .pipe(takeUntilDestroyed())
    .subscribe(({ type, ...changes }) =>
      shown.update((whole) =>
        whole && type === 'task' && changes.id === whole.task.id
          ? { ...whole, task: updated(whole.task, changes) }
          : whole,
      ),
    );
}
