import { Injectable, inject } from '@angular/core';

import type { Bit } from '../../contract/basics';
import type { SavedTask, Task, TaskDetail, TaskTemplate } from '../../contract/tasks';
import { ContentSynchronizer } from '../core/content-synchronizer';
import { changesIn } from '../core/merge-changes';
import { ListQuery, ListReply, listFields, rowsWithDefaults } from '../core/paged-list';
import { mergePlanChanges } from '../core/plan-values';
import { HttpHandler } from '../session/http-handler';
import { withDefaults } from '../session/with-defaults';
import { AttachmentsService } from './attachments-service';
import { TaskChoices, TaskValues, savedTaskDefaults, taskDefaults, taskValues } from './task-fields';

const ADDRESS = 'task/taskUpdate';

/** Requests for the tasks of a box. */
@Injectable({ providedIn: 'root' })
export class TaskSrv {
  private readonly attachmentsService = inject(AttachmentsService);
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly httpHandler = inject(HttpHandler);
  /** The latest pending change of each task, by task id. */
  private readonly changes = new Map<number, Promise<unknown>>();

  /** Returns a page of tasks. The first page also contains the templates of recurring tasks. */
  listTasks(objid: number, query: ListQuery): Promise<ListReply<Task> & { templates?: TaskTemplate[] }> {
    const fields = {
      ...listFields(query),
      ...(query.filters && { expired: 'no', completed: 'no', pending: 'no', ...query.filters }),
    };
    return rowsWithDefaults(
      this.httpHandler.post(ADDRESS, { action: 'get', objid, ...fields }),
      taskDefaults,
    );
  }

  setDone(msgid: number, done: Bit): Promise<SavedTask> {
    return this.queue(msgid, () => this.update({ msgid, done }));
  }

  /**
   * Changes the fields that differ between `before` and `after`. Other fields keep their current value, even if another
   * user has changed it.
   */
  change(id: number, before: TaskValues & TaskChoices, after: TaskValues & TaskChoices): Promise<SavedTask> {
    return this.queue(id, async () => {
      const found = await this.find(id);
      const isHomework = found.task_type === 'homework';
      const now = {
        ...taskValues(found),
        // Nobody is an empty text, as in a new task: there is no person 0.
        assigned_to: (isHomework ? found.assigned_to_group : found.assigned_to) || '',
        responsible: found.responsible || '',
        done: found.done,
      };
      const changes = changesIn<object>(now, mergePlanChanges(before, after, now));
      const { description: text, assigned_to, responsible, ...values } = { ...now, ...changes };
      // A homework always has a group. One that the service doesn't tell has to stay as it is.
      const assignee = isHomework && !assigned_to ? {} : { assigned_to };
      const task = await this.update({ msgid: id, ...values, text, responsible, ...assignee });
      const { start, end, done, undone, doneby_name } = task;
      // Also tell the lists the status that the service has returned: another user may have changed it since the task
      // was displayed.
      const saved = { ...values, text, content: text, start, end, deadline: end, done, undone, doneby_name };
      this.contentSynchronizer.broadcast('itemChanged', { type: 'task', id, ...saved });
      return task;
    });
  }

  /** Returns the current data of a task, since the client isn't notified of changes by other users. */
  async find(id: number): Promise<TaskDetail> {
    const { attachments } = await this.attachmentsService.getTaskAttachments(id);
    return attachments.task;
  }

  /**
   * Sends the changes of a task one after the other. Saving its texts also sends the `done` status, which would
   * overwrite a new status whose request is still pending.
   */
  private queue<Result>(id: number, change: () => Promise<Result>): Promise<Result> {
    const previous = this.changes.get(id);
    const pending = previous ? previous.then(change, change) : change();
    this.changes.set(id, pending);
    return pending;
  }

  private async update(changes: object): Promise<SavedTask> {
    const reply = this.httpHandler.postChange<SavedTask[]>(ADDRESS, { action: 'update', ...changes });
    const [saved] = await withDefaults(reply, [savedTaskDefaults]);
    return saved;
  }
}
