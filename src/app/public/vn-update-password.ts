/*
 * Sets a new password with the token of an emailed link. `updatePassword` compares the two entries
 * first and sends nothing if they differ. Otherwise, it runs `save` as a task of `sending`, shows
 * a notice and opens the app. `save` remembers across attempts whether one went unanswered, and
 * replaces the error text of failures from then on.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { RequestFailure, isRefusal } from '../session/failure-styles';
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
  selector: 'vn-update-password',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnControl, VnField, VnForm, VnSubmit],
  templateUrl: './vn-update-password.html',
  styleUrl: './public-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUpdatePassword {
  private readonly accountSrv = inject(AccountSrv);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  /** Token from the link in the email, which authorizes the change. */
  readonly token = input('');

  protected readonly password = signal('');
  protected readonly confirmation = signal('');
  protected readonly mismatch = signal(false);
  protected readonly sending = noticedSending();

  /** Whether an earlier attempt got no answer. It may have changed the password and used up the link. */
  private mayBeSaved = false;

  protected updatePassword(): void {
    // Set on every attempt, so a corrected entry also clears the mismatch of the attempt before.
    // Two empty entries count as equal.
    this.mismatch.set(this.password() !== this.confirmation());
    if (this.mismatch()) {
      return;
    }
    void this.sending.run(async (abortSignal) => {
      await this.save();
      const title = this.translations.get('FORGOT_PWD_PAGE.UPDATE.TITLE');
      const message = this.translations.get('FORGOT_PWD_PAGE.UPDATE.DONE');
      if (await this.dialogBoxService.showNotice({ title, message }, abortSignal)) {
        await this.stateRouter.go('vontrelApp', {});
      }
    });
  }

  private async save(): Promise<void> {
    try {
      await this.accountSrv.updatePassword(this.password(), this.token());
    } catch (failure) {
      // Never goes back to false: if the first attempt gets no answer and the second is refused,
      // perhaps because the link is used up, the user still learns that the password may be saved.
      this.mayBeSaved ||= isRefusal(failure) && failure.unanswered === true;
      // Only the text is replaced. The copy keeps the other fields of the failure, such as
      // `unanswered`.
      throw this.mayBeSaved
        ? { ...(failure as RequestFailure), error: this.translations.get('MISC.PASSWORD_MAY_BE_SAVED') }
        : failure;
    }
  }
}
