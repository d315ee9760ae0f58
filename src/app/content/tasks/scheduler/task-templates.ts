import { Injectable, inject, signal } from '@angular/core';

import type { Task, TaskTemplate } from '../../../../contract/tasks';
import { BoxScope } from '../../../core/box-scope';
import { BoxSyncService } from '../../../core/box-sync-service';
import { sameId } from '../../../core/ids';
import type { ListQuery, ListReply } from '../../../core/paged-list';
import { Blank, fill } from '../../../session/filled';
import { TaskSrv } from '../../../stores/task-srv';

/** Defaults for fields that the service may leave out. */
export const blankTemplate: Blank<TaskTemplate> = {
  id: 0,
  box_id: 0,
  name: '',
  title: '',
  content: '',
  assigned_to: 0,
  responsible: 0,
  assigned_to_detail: {},
  responsible_detail: {},
  groups: [{ id: 0, name: '' }],
};

/** What the tasks of the open box are made of again and again. */
@Injectable({ providedIn: 'root' })
export class TaskTemplates {
  private readonly box = inject(BoxSyncService).value;
  private readonly taskSrv = inject(TaskSrv);
  private readonly held = signal<readonly TaskTemplate[] | undefined>(undefined);
  private readonly latest = signal<TaskTemplate | undefined>(undefined);

  /** Absent until the service has told. */
  readonly all = this.held.asReadonly();
  /** The one that was created last. */
  readonly created = this.latest.asReadonly();

  constructor() {
    inject(BoxScope).join(() => {
      this.held.set(undefined);
      this.latest.set(undefined);
    });
  }

  /** The tasks of a box. With the first page comes what they are made of. */
  async listTasks(objid: number, query: ListQuery): Promise<ListReply<Task>> {
    const known = this.all();
    const reply = await this.taskSrv.listTasks(objid, query);
    // It may come late, when another box is open. Where the user has changed some meanwhile, it tells of what was.
    if (query.page === 1 && this.all() === known && sameId(this.box()?.objid, objid)) {
      this.held.set(fill(reply.templates ?? [], [blankTemplate]));
    }
    return reply;
  }

  add(template: TaskTemplate): void {
    if (sameId(this.box()?.objid, template.box_id)) {
      this.held.update((held) => held && [template, ...held.filter(({ id }) => id !== template.id)]);
      this.latest.set(template);
    }
  }

  change(template: TaskTemplate): void {
    this.held.update((held) => held?.map((known) => (known.id === template.id ? template : known)));
  }

  remove(id: number): void {
    this.held.update((held) => held?.filter((known) => known.id !== id));
  }
}
