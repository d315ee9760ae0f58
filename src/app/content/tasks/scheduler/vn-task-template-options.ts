/*
 * Asks whether to delete a template and passes the confirmed deletion to `TaskTemplateSrv`, which
 * also takes it out of the shared list. The dialog reference from the markup is handed to
 * `delete`, so that the method can close the dialog once the deletion has gone through.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { TaskTemplate } from '../../../../contract/tasks';
import { Sending } from '../../../core/sending';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnDeleteQuestion } from '../../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { ToasterService } from '../../../ui/toaster-service';
import { TaskTemplateSrv } from './task-template-srv';

/** Deletes what tasks came from. Those that have come already stay. */
@Component({
  selector: 'vn-task-template-options',
  imports: [TranslatePipe, VnDeleteQuestion, VnDialog],
  template: `
    <vn-dialog #dialog closable [heading]="template().name" (closed)="closed.emit($event)">
      <vn-delete-question [deleting]="deleting" (confirmed)="delete(dialog)" (refused)="dialog.close()">
        {{ 'MISC.DELETE_SCHEDULER_ASKED' | translate }}
      </vn-delete-question>
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskTemplateOptions {
  private readonly taskTemplateSrv = inject(TaskTemplateSrv);
  private readonly toasterService = inject(ToasterService);

  readonly template = input.required<TaskTemplate>();
  readonly closed = output<unknown>();

  /**
   * Shared with the question in the markup, which thus sees the state of the same request that
   * `delete` runs.
   */
  protected readonly deleting = new Sending();

  protected async delete(dialog: VnDialog<unknown>): Promise<void> {
    // If `run` yields nothing truthy, the dialog stays open and no message appears, so the user
    // can still try again or refuse.
    if (await this.deleting.run(() => this.taskTemplateSrv.delete(this.template()))) {
      this.toasterService.done('MISC.DELETED', this.template().name);
      dialog.close();
    }
  }
}
