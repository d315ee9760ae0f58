import { Injectable, inject, signal } from '@angular/core';

import type { TaskTemplate } from '../../../../contract/tasks';
import { BoxScope } from '../../../core/box-scope';
import { BoxSyncService } from '../../../core/box-sync-service';
import { sameId } from '../../../core/ids';

/** What the tasks of the open box are made of again and again. */
@Injectable({ providedIn: 'root' })
export class TaskTemplates {
  private readonly box = inject(BoxSyncService).value;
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

  /** An answer may come late, when another box is open. */
  take(objid: number, templates: readonly TaskTemplate[]): void {
    if (sameId(this.box()?.objid, objid)) {
      this.held.set(templates);
    }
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
