import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { OpenInvitation } from '../../../contract/invitations';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnDeleteQuestion } from '../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { ToasterService } from '../../ui/toaster-service';
import { PeopleSynchronizer } from '../people-synchronizer';
import { InvitationSrv } from './invitation-srv';

/** Takes an invitation back that nobody has answered yet. */
@Component({
  selector: 'vn-take-back',
  imports: [TranslatePipe, VnDeleteQuestion, VnDialog],
  template: `
    <vn-dialog #dialog closable [heading]="invitation().name" (closed)="closed.emit($event)">
      <vn-delete-question [deleting]="takingBack" (confirmed)="takeBack(dialog)" (refused)="dialog.close()">
        {{ 'MISC.TAKE_BACK_ASKED' | translate }}
      </vn-delete-question>
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTakeBack {
  private readonly invitationSrv = inject(InvitationSrv);
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);

  readonly invitation = input.required<OpenInvitation>();
  readonly contextId = input.required<number>();
  /** Whether it was done. */
  readonly closed = output<true | undefined>();

  protected readonly takingBack = new Sending();

  protected async takeBack(dialog: VnDialog<true>): Promise<void> {
    const { id, name } = this.invitation();
    const isDone = await this.takingBack.run(() => this.invitationSrv.takeBack(id, this.contextId()));
    // Also when it was refused: it may have been answered meanwhile.
    this.peopleSynchronizer.broadcast('invitationsChanged');
    if (isDone) {
      this.toasterService.success(`${this.translations.get('MISC.TAKEN_BACK')}: ${name}`);
      dialog.close(true);
    }
  }
}
