import { Injectable, inject } from '@angular/core';

import type { Member } from '../../../contract/people';
import type { SavedTask, Task, TaskDetail, TaskPerson } from '../../../contract/tasks';
import { isTaskGone } from '../../content/is-gone';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { fullName } from '../../core/full-name';
import { StaleCheck } from '../../core/stale-check';
import { HttpHandler } from '../../session/http-handler';
import { PeopleSrv } from '../../stores/people-srv';
import { TaskValues, taskLabels, taskValues } from '../../stores/task-fields';
import { TaskSrv } from '../../stores/task-srv';
import type { WholeTaskValues } from './whole-task-form';

/** Requests for editing and deleting a task from its card. */
@Injectable({ providedIn: 'root' })
export class TaskKeeping {
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly httpHandler = inject(HttpHandler);
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly staleCheck = inject(StaleCheck);
  private readonly taskSrv = inject(TaskSrv);

  /** People to whom a task can be assigned: everybody who can read in its box. */
  getPeople(objid: number): Promise<readonly Member[]> {
    return this.peopleSrv.getReaders(objid);
  }

  find(id: number): Promise<TaskDetail> {
    return this.taskSrv.find(id);
  }

  async change(id: number, before: WholeTaskValues, after: WholeTaskValues): Promise<void> {
    const saved = await this.taskSrv.change(id, before, after);
    const { assigned_to, assigned_to_detail, responsible, responsible_detail } = saved;
    this.contentSynchronizer.broadcast('itemChanged', {
      type: 'task',
      id,
      assigned_to,
      assigned_to_detail,
      responsible,
      responsible_detail,
      // Task cards in messages need these names, since they have no `assigned_to_detail` or `responsible_detail`.
      assigned_to_name: nameOf(assigned_to_detail),
      responsible_name: nameOf(responsible_detail),
    });
  }

  /** Deletes a task but not the message that brought it. */
  async delete(task: Task): Promise<void> {
    const { id } = task;
    await this.staleCheck.delete<SavedTask | TaskDetail, TaskValues>(
      {
        item: task,
        values: taskValues,
        labels: taskLabels,
        find: () => this.taskSrv.find(id),
        show: () => this.contentSynchronizer.broadcast('itemsOutdated', 'task'),
      },
      {
        remove: () => this.httpHandler.post('task/taskUpdate', { action: 'delete-blg', msgid: id }),
        isGone: () => isTaskGone(this.taskSrv, task),
        drop: () => this.contentSynchronizer.broadcast('itemDeleted', { type: 'task', id }),
      },
    );
  }

  /** Returns whether another user has deleted the task. If so, removes it from all lists. */
  async dropIfGone(task: Pick<Task, 'id' | 'objid'>): Promise<boolean> {
    const isGone = await isTaskGone(this.taskSrv, task);
    if (isGone) {
      this.contentSynchronizer.broadcast('itemDeleted', { type: 'task', id: task.id });
    }
    return isGone;
  }
}

const nameOf = (person?: TaskPerson | null) => (person ? fullName(person) : undefined);
