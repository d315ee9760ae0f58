import { Injectable, inject } from '@angular/core';

import type { Bit } from '../../../contract/basics';
import type { Task, TaskTemplate } from '../../../contract/tasks';
import { ListQuery, ListReply, listFields } from '../../core/paged-list';
import { HttpHandler } from '../../session/http-handler';
import { TaskTemplates } from './scheduler/task-templates';

const ADDRESS = 'task/taskUpdate';

/** What its author can change, with its times as the service wants to be told of them. */
export type TaskWords = Pick<Task, 'title' | 'text' | 'start' | 'end'>;

/** What is to be done in a box. */
@Injectable({ providedIn: 'root' })
export class TaskSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly taskTemplates = inject(TaskTemplates);

  /** With the first page comes what the box's tasks are made of again and again. */
  async listTasks(objid: number, query: ListQuery): Promise<ListReply<Task>> {
    const reply = await this.httpHandler.post<ListReply<Task> & { templates?: TaskTemplate[] }>(ADDRESS, {
      action: 'get',
      objid,
      ...listFields(query),
      ...(query.filters && { expired: 'no', completed: 'no', pending: 'no', ...query.filters }),
    });
    if (reply.templates) {
      this.taskTemplates.take(objid, reply.templates);
    }
    return reply;
  }

  async setDone(msgid: number, done: Bit): Promise<Task> {
    return this.update({ msgid, done });
  }

  private async update(changes: object): Promise<Task> {
    const [saved] = await this.httpHandler.postChange<Task[]>(ADDRESS, { action: 'update', ...changes });
    return saved;
  }
}
