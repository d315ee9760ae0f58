import { Injectable, inject, signal } from '@angular/core';

import type { SavedTemplate, Task, TaskTemplate } from '../../../../contract/tasks';
import { BoxScope } from '../../../core/box-scope';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { ListQuery, ListReply } from '../../../core/paged-list';
import { Defaults, applyDefaults, updated } from '../../../session/with-defaults';
import { TaskSrv } from '../../../stores/task-srv';

/** Default values for empty fields. */
export const templateDefaults: Defaults<SavedTemplate> = {
  id: 0,
  box_id: 0,
  name: '',
  title: '',
  content: '',
  assigned_to: 0,
  responsible: 0,
  start_on: '',
  // The service may write the hour 9 as "09".
  task_start_day: Number,
  task_start_hour: Number,
  task_end_day: Number,
  task_end_hour: Number,
  assigned_to_detail: {},
  responsible_detail: {},
  groups: [{ id: 0, name: '' }],
};

/** Templates for the recurring tasks of the open box. */
@Injectable({ providedIn: 'root' })
export class TaskTemplates {
  private readonly box = inject(BoxSyncService).value;
  private readonly taskSrv = inject(TaskSrv);
  private readonly held = signal<readonly TaskTemplate[] | undefined>(undefined);
  private readonly latest = signal<TaskTemplate | undefined>(undefined);

  /** All templates, or `undefined` until the service has sent them. */
  readonly all = this.held.asReadonly();
  /** The template that the user has created last. */
  readonly created = this.latest.asReadonly();

  constructor() {
    inject(BoxScope).join(() => {
      this.held.set(undefined);
      this.latest.set(undefined);
    });
  }

  /** Loads a page of a box's tasks. The first page also brings the templates. */
  async listTasks(objid: number, query: ListQuery): Promise<ListReply<Task>> {
    const known = this.all();
    const reply = await this.taskSrv.listTasks(objid, query);
    // Ignore a late response: another box may be open by now, or the user may have changed templates.
    if (query.page === 1 && this.all() === known && this.box()?.objid === objid) {
      // A response without templates doesn't mean that there are none.
      this.held.set(applyDefaults(reply.templates ?? known ?? [], [templateDefaults]));
    }
    return reply;
  }

  /** Adds a template that the user has created, and can therefore edit. */
  add(template: SavedTemplate): void {
    const box = this.box();
    if (box?.objid === template.box_id) {
      const added = updated<TaskTemplate>(
        { ...template, objid: box.objid, objname: box.name, edit: '1' },
        template,
      );
      this.held.update(
        (templates) => templates && [added, ...templates.filter(({ id }) => id !== template.id)],
      );
      this.latest.set(added);
    }
  }

  change(template: SavedTemplate): void {
    this.held.update((templates) =>
      templates?.map((known) => (known.id === template.id ? updated(known, template) : known)),
    );
  }

  remove(id: number): void {
    this.held.update((templates) => templates?.filter((known) => known.id !== id));
  }
}
