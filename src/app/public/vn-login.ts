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
import { PURCHASE, takeTargetState } from '../session/target-state';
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

  /** From the query of the address. */
  readonly cluster = input<string>();
  /** Part of another page, which leads on by itself, and has its own way to a new account. */
  readonly embedded = input(false, { transform: booleanAttribute });
  /** Whose account it is about, where that is known. */
  readonly email = input<string>();
  /** For the page around it. */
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
      // Where there is no keyboard of its own, the focus would cover half the page with one.
      if (matchMedia('(hover: hover)').matches) {
        host.querySelector<HTMLElement>('input:read-write')?.focus();
      }
    });
    // Whoever signs in beside it has signed in here too.
    otherWindows()
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        if (this.auth.isLoggedIn() && !this.sending.underWay()) {
          // Somebody else finds nothing of what was left here.
          this.auth.restore();
          void this.goOn();
        }
      });
    if (this.settings.IS_PHONE_BUILD) {
      this.username.set(this.rememberedLogin.username());
      void this.rememberedLogin.password().then((password) => {
        // A page around it may know whose account it is about.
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
    await this.sending.run(async (left) => {
      await this.rememberOrForget();
      if (await this.auth.logIn({ username, password, cluster: this.cluster() }, left)) {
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
      return this.stateRouter.resume(sessionStorage.getItem(PURCHASE));
    }
    // Or the onboarding that a first login keeps would come with the next one.
    takeTargetState();
    this.signedIn.emit();
  }

  /** A device that refuses to keep a password is no reason not to sign in. */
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
