/*
 * Asks whether a person is to be removed from a box, sends the request after a yes, and then
 * decides where the user goes. `removing` runs the request and is also handed to the question in
 * the template. After a success the dialog closes. Users who removed themselves go to the start
 * page, while for anybody else an event is broadcast. A refusal just closes the dialog.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { Member } from '../../../contract/people';
import { Sending } from '../../core/sending';
import { Auth } from '../../session/auth';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { PeopleSrv } from '../../stores/people-srv';
import { VnDeleteQuestion } from '../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { ToasterService } from '../../ui/toaster-service';
import { PeopleSynchronizer } from '../people-synchronizer';

/** Takes a person out of a box, once that is confirmed. */
@Component({
  selector: 'vn-person-removal',
  imports: [TranslatePipe, VnDeleteQuestion, VnDialog],
  template: `
    <vn-dialog #dialog closable [heading]="name()" (closed)="closed.emit($event)">
      <vn-delete-question
        progress="MISC.SAVING"
        [deleting]="removing"
        (confirmed)="remove(dialog)"
        (refused)="dialog.close()"
      >
        {{ 'MISC.EXCLUDE_ASKED' | translate }}
      </vn-delete-question>
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPersonRemoval {
  private readonly auth = inject(Auth);
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly stateRouter = inject(StateRouter);
  private readonly toasterService = inject(ToasterService);

  readonly person = input.required<Member>();
  readonly contextId = input.required<number>();
  readonly closed = output<unknown>();

  protected readonly name = computed(() => `${this.person().name} ${this.person().surname}`);
  protected readonly removing = new Sending();

  protected async remove(dialog: VnDialog<unknown>): Promise<void> {
    // Read before the request, so that the comparison and the event below concern the person who
    // was removed, even if the input changes meanwhile.
    const { idu } = this.person();
    // Unless `run` resolves to something truthy, there is no message, the dialog is not closed
    // here and no event goes out.
    if (await this.removing.run(() => this.peopleSrv.remove(idu, this.contextId()))) {
      this.toasterService.done('MISC.EXCLUDED', this.name());
      dialog.close();
      if (idu === this.auth.user()?.id) {
        // Nobody can stay in a box that he has left.
        void this.stateRouter.go('vontrelApp', {});
      } else {
        // Sent only after the removal has succeeded, so no listener drops somebody who is still in
        // the box.
        this.peopleSynchronizer.broadcast('personRemoved', { idu });
      }
    }
  }
}
