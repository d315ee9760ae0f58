/*
 * Deletes one box and then takes the user away from it if it was on display. `delete()` runs the
 * removal through `deleting`; once the removal has succeeded, `leave()` compares the deleted box
 * with the open box and the current route. The dialog closes only if the run reports success, so
 * after a failure it stays open.
 */
import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { BoxRow } from '../../stores/boxes-synchronizer';
import { backgroundSending } from '../../ui/dialogs/background-sending';
import { VnDeleteQuestion } from '../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { ToasterService } from '../../ui/toaster-service';
import { BoxWriting } from './box-writing';

/** Dialog that deletes a box with all its content after a confirmation. */
@Component({
  selector: 'vn-box-options',
  imports: [TranslatePipe, VnDeleteQuestion, VnDialog],
  templateUrl: './vn-box-options.html',
  styleUrl: './vn-box-options.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBoxOptions {
  private readonly boxWriting = inject(BoxWriting);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly stateRouter = inject(StateRouter);
  private readonly toasterService = inject(ToasterService);

  readonly box = input.required<BoxRow>();
  readonly closed = output<unknown>();

  protected readonly isAsked = signal(false);
  protected readonly deleting = backgroundSending(() => this.box().name, {
    succeeded: () => this.toasterService.done('MISC.DELETED', this.box().name),
  });

  protected async delete(dialog: VnDialog<unknown>): Promise<void> {
    const isDeleted = await this.deleting.run(async () => {
      await this.boxWriting.remove(this.box());
      // Must come after the awaited removal: if that fails, this line is skipped and the user
      // stays in the box.
      this.leave();
    });
    if (isDeleted) {
      dialog.close();
    }
  }

  /**
   * Leaves the open box if it was deleted, alone or together with its Oxel. The user may have gone on to another page by
   * then, which stays open.
   */
  private leave(): void {
    const box = this.box();
    const open = this.openBox();
    const { type, uid } = this.stateRouter.route.params;
    const isShown = type === 'context' && sameId(uid, open?.objid);
    // The second comparison covers an open context inside a deleted Oxel: if context 110 has the
    // `realPlaceId` 1, deleting Oxel 1 leaves it too.
    if (isShown && (open?.objid === box.id || open?.realPlaceId === box.id)) {
      // A deleted context leads to its parent, a deleted Oxel to the start page. Nothing waits for
      // the navigation, so it doesn't delay the closing of the dialog.
      void (box.placetype === 'context'
        ? this.stateRouter.go('vontrelApp.context', { type: 'context', uid: box.parentid })
        : this.stateRouter.go('vontrelApp', {}));
    }
  }
}
