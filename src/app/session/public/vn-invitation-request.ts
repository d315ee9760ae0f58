/*
 * Requests an invitation for the email address that the user has entered, and shows the message
 * from the service's answer in a dialog. The address is kept in a signal and read when the request
 * is sent. Request and dialog run as one task of `Sending`.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';

import { DialogBoxService } from '../../core/dialog-box-service';
import { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnControl } from '../../ui/vn-control';
import { VnField } from '../../ui/vn-field';
import { VnForm } from '../../ui/vn-form';
import { AccountSrv } from '../account-srv';
import { AddressPipe } from '../address-pipe';

@Component({
  selector: 'vn-invitation-request',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnControl, VnField, VnForm],
  templateUrl: './vn-invitation-request.html',
  styleUrl: './public-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnInvitationRequest {
  private readonly accountSrv = inject(AccountSrv);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly translations = inject(Translations);

  protected readonly email = signal('');
  protected readonly sending = new Sending();

  protected invitationRequest(): void {
    void this.sending.run(async () => {
      // If this rejects, the dialog is skipped and the failure goes to `sending`, since nothing
      // here catches it.
      const { message } = await this.accountSrv.invitationRequest(this.email());
      const title = this.translations.get('REQUEST_INVITATION_PAGE.TITLE');
      // Awaited, so that the task passed to `run` also includes this call, and a failure of it
      // rejects the task.
      await this.dialogBoxService.showGenericDialog({ title, message, hideCancel: true });
    });
  }
}
