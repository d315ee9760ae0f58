/*
 * Confirming the question starts `delete`, which sends the request through `deleting`, while
 * refusing just closes the dialog. The question gets the same `deleting` object, so it can follow
 * the request. The steps after the request depend on its outcome, and the dialog's own `closed`
 * event is passed on to whoever opened this component.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { Group } from '../../../contract/groups';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { GroupSrv } from '../../stores/group-srv';
import { VnDeleteQuestion } from '../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { ToasterService } from '../../ui/toaster-service';
import { PeopleSynchronizer } from '../people-synchronizer';

/** Deletes a group, once that is confirmed. */
@Component({
  selector: 'vn-group-deletion',
  imports: [TranslatePipe, VnDeleteQuestion, VnDialog],
  template: `
    <vn-dialog #dialog closable [heading]="'MISC.DELETE_GROUP' | translate" (closed)="closed.emit($event)">
      <vn-delete-question [deleting]="deleting" (confirmed)="delete(dialog)" (refused)="dialog.close()">
        {{ 'INSIDE_PAGE.APP_GROUPS.DELETE_PANEL.DESCRIPTION' | translate }}
        <strong>{{ group().name }}</strong>
        {{ 'INSIDE_PAGE.APP_GROUPS.DELETE_PANEL.DESCRIPTION_AFTER_GNAME' | translate }}
      </vn-delete-question>
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGroupDeletion {
  private readonly groupSrv = inject(GroupSrv);
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly toasterService = inject(ToasterService);

  readonly group = input.required<Group>();
  readonly contextId = input.required<number>();
  readonly closed = output<unknown>();

  protected readonly deleting = new Sending();

  protected async delete(dialog: VnDialog<unknown>): Promise<void> {
    // Read before the request, so that the broadcast and the message name the group that was
    // confirmed, even if the input changes in the meantime.
    const { id, name } = this.group();
    // With a falsy result nothing is broadcast and the dialog stays open, so the user can try
    // again or refuse.
    if (await this.deleting.run(() => this.groupSrv.delete(this.contextId(), id))) {
      this.peopleSynchronizer.broadcast('groupDeleted', { id });
      this.toasterService.done('MISC.DELETED', name);
      dialog.close();
    }
  }
}
