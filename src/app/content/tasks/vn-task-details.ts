import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';

import type { Task } from '../../../contract/tasks';
import { Broadcaster } from '../../core/broadcaster';
import { VnTaskTick } from './vn-task-tick';

/** A task among others: how far it is, where it belongs, until when and by whom it is to be done. */
@Component({
  selector: 'vn-task-details',
  imports: [VnTaskTick],
  template: `
    <vn-task-tick [task]="data()" />
    <button type="button" class="vn-plain" (click)="modify()">{{ data().title }}</button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskDetails {
  private readonly broadcaster = inject(Broadcaster);

  readonly data = input.required<Task>();

  protected modify(): void {
    const { objid, id } = this.data();
    this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', { objid, id, type: 'task' });
  }
}
