/*
 * Lets a visitor ask for a new password by email. `resetPassword` runs as one task of `sending`:
 * it sends the request, shows a notice and, if that returns a positive answer, opens the login
 * page. The order matters, since a failed request rejects and so skips both the notice and the
 * navigation.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { DEFAULT_CLUSTER } from '../session/cluster-srv';
import { LocalStorageSrv } from '../session/local-storage-srv';
import { StateRouter } from '../session/state-router';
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
  selector: 'vn-reset-password',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnControl, VnField, VnForm, VnSubmit],
  templateUrl: './vn-reset-password.html',
  styleUrl: './public-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnResetPassword {
  private readonly accountSrv = inject(AccountSrv);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  protected readonly email = signal('');
  protected readonly sending = noticedSending();

  protected resetPassword(): void {
    void this.sending.run(async (abortSignal) => {
      // Read once, so that the notice names the address that was sent, even if the field changes
      // during the request.
      const email = this.email();
      // Falls back to the default if no cluster is stored or the stored one has no `shortname`.
      const cluster = this.localStorageSrv.cluster()?.shortname ?? DEFAULT_CLUSTER;
      await this.accountSrv.resetPassword(email, cluster);
      const title = this.translations.get('FORGOT_PWD_PAGE.SECTION1.TITLE');
      // No space is added after the address, so the text that follows has to begin with its own
      // space or punctuation.
      const message = `${this.translations.get('FORGOT_PWD_PAGE.SENT_TO')} ${email}${this.translations.get('FORGOT_PWD_PAGE.SENT_NEXT')}`;
      if (await this.dialogBoxService.showNotice({ title, message }, abortSignal)) {
        await this.stateRouter.go('vontrelHome', { home: 'login' });
      }
    });
  }
}
