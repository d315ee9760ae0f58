/*
 * Sends an email address to request an invitation, then shows the service's answer in a notice.
 * Both steps form one task of `sending`, so a failed request ends the task before the notice.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { TranslatePipe } from '../startup/translate-pipe';
import { Translations } from '../startup/translations';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { noticedSending } from '../ui/dialogs/noticed-sending';
import { VnControl } from '../ui/forms/vn-control';
import { VnField } from '../ui/forms/vn-field';
import { VnForm } from '../ui/forms/vn-form';
import { AccountSrv } from './account-srv';
import { VnSubmit } from './vn-submit';

@Component({
  selector: 'vn-invitation-request',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnControl, VnField, VnForm, VnSubmit],
  templateUrl: './vn-invitation-request.html',
  styleUrl: './public-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnInvitationRequest {
  private readonly accountSrv = inject(AccountSrv);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly translations = inject(Translations);

  protected readonly email = signal('');
  protected readonly sending = noticedSending();

  protected invitationRequest(): void {
    void this.sending.run(async (abortSignal) => {
      // The text of the notice comes from the service, while its title is translated here.
      const { message } = await this.accountSrv.invitationRequest(this.email());
      const title = this.translations.get('REQUEST_INVITATION_PAGE.TITLE');
      // Awaited so that the task lasts until the notice's promise settles. The abort signal goes
      // to the notice; the request above runs without it.
      await this.dialogBoxService.showNotice({ title, message }, abortSignal);
    });
  }
}
