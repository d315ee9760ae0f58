import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';

import { Loading } from '../core/loading';
import { AddressPipe } from '../session/address-pipe';
import { Auth } from '../session/auth';
import { StateRouter } from '../session/state-router';
import { keepTargetState } from '../session/target-state';
import { TranslatePipe } from '../startup/translate-pipe';
import { Translations } from '../startup/translations';
import { VnLoading } from '../ui/vn-loading';
import { AccountSrv, VerifiedAddress } from './account-srv';
import { VnLogin } from './vn-login';

/** Key in local storage. It tells the onboarding, another application, that the email address is verified. */
const VERIFIED = 'onboarding-verified';

/** Page that the link in an email opens, to verify the reader's address. */
@Component({
  selector: 'vn-verify-email',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnLoading, VnLogin],
  templateUrl: './vn-verify-email.html',
  styleUrl: './public-page.scss',
  styles: '[role=status]:empty { display: none }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVerifyEmail implements OnInit {
  private readonly accountSrv = inject(AccountSrv);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  /** Keys from the link in the email. */
  readonly keyOne = input('');
  readonly keyTwo = input('');
  readonly lang = input<string>();

  protected readonly isSignedIn = signal(inject(Auth).isLoggedIn());
  protected readonly verification = new Loading<VerifiedAddress>();

  protected readonly message = computed(() => {
    const answer = this.verification.answer();
    const failure = this.verification.failure();
    if (!answer) {
      // If the service didn't answer, `vn-loading` displays the failure and a retry button.
      return failure?.unanswered ? undefined : failure?.error;
    }
    const isKnown = answer.ALREADY_VERIFIED && !this.isSignedIn();
    return this.translations.get(isKnown ? 'VERIFY_EMAIL.ALREADY' : 'VERIFY_EMAIL.DONE');
  });

  ngOnInit(): void {
    void this.verification.ask(async () => {
      // Visitors get the language that the link in the email names, or else Italian. Signed-in users keep the one that
      // they have chosen.
      if (!this.isSignedIn()) {
        await this.translations.use(this.lang() === 'en' ? 'en' : 'it');
      }
      return this.accountSrv.verifyMailAddress(this.keyOne(), this.keyTwo());
    });
  }

  protected async goOn(): Promise<void> {
    this.isSignedIn.set(true);
    localStorage.setItem(VERIFIED, 'true');
    const url = 'signup/#/create-organization';
    keepTargetState({ state: { name: 'onboardingVONTREL', url }, toParams: {} });
    await this.stateRouter.resume();
  }
}
