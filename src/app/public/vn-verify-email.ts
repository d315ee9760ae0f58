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

/** In local storage, for the onboarding outside: it need not ask for the address again. */
const VERIFIED = 'onboarding-verified';

/** Opened by the link of a mail, which confirms that its reader's address is theirs. */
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

  /** From the address in the mail. */
  readonly keyOne = input('');
  readonly keyTwo = input('');
  readonly lang = input<string>();

  protected readonly isSignedIn = signal(inject(Auth).isLoggedIn());
  protected readonly verification = new Loading<VerifiedAddress>();

  protected readonly message = computed(() => {
    const answer = this.verification.answer();
    const failure = this.verification.failure();
    if (!answer) {
      // What got no answer can be asked for again.
      return failure?.unanswered ? undefined : failure?.error;
    }
    const isKnown = answer.ALREADY_VERIFIED && !this.isSignedIn();
    return this.translations.get(isKnown ? 'VERIFY_EMAIL.ALREADY' : 'VERIFY_EMAIL.DONE');
  });

  ngOnInit(): void {
    void this.verification.ask(async () => {
      // Whoever is signed in has chosen a language.
      if (!this.isSignedIn()) {
        await this.translations.use(this.lang() === 'en' ? 'en' : 'it');
      }
      return this.accountSrv.verifyMailAddress(this.keyOne(), this.keyTwo());
    });
  }

  protected async goOn(): Promise<void> {
    this.isSignedIn.set(true);
    localStorage.setItem(VERIFIED, 'true');
    keepTargetState({ state: { name: 'onboardingVONTREL' }, toParams: {} });
    await this.stateRouter.resume();
  }
}
