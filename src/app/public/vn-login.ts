import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { Auth } from '../session/auth';
import { otherWindows } from '../session/other-windows';
import { StateRouter } from '../session/state-router';
import { takeTargetState } from '../session/target-state';
import { purchaseToContinue } from '../session/unfinished-payments';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { TranslatePipe } from '../startup/translate-pipe';
import { noticedSending } from '../ui/dialogs/noticed-sending';
import { VnControl } from '../ui/forms/vn-control';
import { VnField } from '../ui/forms/vn-field';
import { VnTick } from '../ui/forms/vn-tick';
import { VnLogo } from '../ui/vn-logo';
import { RememberedLogin } from './remembered-login';
import { VnSubmit } from './vn-submit';

@Component({
  selector: 'vn-login',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnControl, VnField, VnLogo, VnSubmit, VnTick],
  templateUrl: './vn-login.html',
  styleUrl: './public-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLogin {
  private readonly auth = inject(Auth);
  private readonly rememberedLogin = inject(RememberedLogin);
  private readonly stateRouter = inject(StateRouter);

  /** Query parameter: the brand. */
  readonly cluster = input<string>();
  /** Whether the form is part of another page, which handles navigation and sign-up itself. */
  readonly embedded = input(false, { transform: booleanAttribute });
  /** Email address of the account, if it is already known. */
  readonly email = input<string>();
  /** Emits after the login, if the form is `embedded`. */
  readonly signedIn = output();

  protected readonly settings = inject(ENVIRONMENT_GLOBALS);
  protected readonly username = linkedSignal(() => this.email() ?? '');
  protected readonly password = signal('');
  protected readonly rememberme = signal(true);
  protected readonly sending = noticedSending();
  protected readonly incomplete = signal(false);
  protected readonly hasRunOut = this.auth.hasRunOut();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      // On touch devices, the focus would open an on-screen keyboard that covers half of the page.
      if (matchMedia('(hover: hover)').matches) {
        host.querySelector<HTMLElement>('input:read-write')?.focus();
      }
    });
    // A login in another window applies to this one, too.
    otherWindows()
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        if (this.auth.isLoggedIn() && !this.sending.underWay()) {
          this.auth.restore();
          void this.goOn();
        }
      });
    if (this.settings.IS_PHONE_BUILD) {
      this.username.set(this.rememberedLogin.username());
      void this.rememberedLogin.password().then((password) => {
        // Fill in the stored password only for the account that it belongs to: `email` may name another one.
        if (this.username() === this.rememberedLogin.username()) {
          this.password.set(password);
        }
      });
    }
  }

  protected async login(): Promise<void> {
    const username = this.username();
    const password = this.password();
    this.incomplete.set(!username || !password);
    if (this.incomplete()) {
      return;
    }
    await this.sending.run(async (abortSignal) => {
      await this.rememberOrForget();
      if (await this.auth.logIn({ username, password, cluster: this.cluster() }, abortSignal)) {
        await this.goOn();
      }
    });
  }

  protected async toggleRememberMe(): Promise<void> {
    this.rememberme.update((on) => !on);
    await this.rememberOrForget();
  }

  private goOn(): void | Promise<void> {
    if (!this.embedded()) {
      return this.stateRouter.resume(purchaseToContinue(this.auth.user()?.id));
    }
    // The surrounding page decides what opens next. Discard the page that the login has stored for this, or else the
    // next login would open it.
    takeTargetState();
    this.signedIn.emit();
  }

  /** Keeps or deletes the login data on a phone. A failure to do so must not prevent the login. */
  private async rememberOrForget(): Promise<void> {
    if (!this.settings.IS_PHONE_BUILD) {
      return;
    }
    await (
      this.rememberme()
        ? this.rememberedLogin.keep(this.username(), this.password())
        : this.rememberedLogin.forget()
    ).catch(() => undefined);
  }
}
