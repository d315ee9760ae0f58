import { WritableSignal, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { TaskAttachments } from '../../../contract/tasks';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { sameId } from '../../core/ids';

/** A task with its files, without the message that brought it. */
export type WholeTask = TaskAttachments['attachments'];

/** Applies changes that the user makes in other views to the task in `shown`. */
export function followTask(shown: WritableSignal<WholeTask | undefined>): void {
  inject(ContentSynchronizer)
    .on('itemChanged')
    .pipe(takeUntilDestroyed())
    .subscribe(({ type, ...changes }) =>
      shown.update((whole) =>
        whole && type === 'task' && sameId(changes.id, whole.task.id)
          ? { ...whole, task: { ...whole.task, ...changes } }
          : whole,
      ),
    );
}
