import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { DEFAULT_CLUSTER } from '../session/cluster-srv';
import { getCacheItem } from '../session/local-cache';
import { StateRouter } from '../session/state-router';
import { keepTargetState, readTargetState } from '../session/target-state';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { TranslatePipe } from '../startup/translate-pipe';
import { VnRegistration } from './sign-up/vn-registration';

/** In local storage, from other pages of the service: whoever wants to sign up has told their address already. */
const KNOWN_EMAIL = 'reigister-with-email';

/** Whoever signs up for the service itself does so on its own site; that of a brand is here. */
@Component({
  selector: 'vn-free-sign-up',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnRegistration],
  templateUrl: './vn-free-sign-up.html',
  styleUrl: './public-page.scss',
  styles: '.vn-spinner { justify-self: center }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFreeSignUp implements OnInit {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly stateRouter = inject(StateRouter);
  /** Where the new user was going before. */
  private readonly target = readTargetState();

  /** From the query of the address. */
  readonly cluster = input<string>();

  protected readonly isHere = computed(
    () =>
      this.settings.IS_PHONE_BUILD || (this.cluster() || DEFAULT_CLUSTER).toLowerCase() !== DEFAULT_CLUSTER,
  );
  protected readonly email = String(getCacheItem(KNOWN_EMAIL) ?? '');

  ngOnInit(): void {
    if (!this.isHere()) {
      // The browser's way back would only lead there again.
      location.replace(`${this.settings.VN_SERVER}signup`);
    }
  }

  protected goOn(): Promise<void> {
    if (this.target) {
      keepTargetState(this.target);
    }
    return this.stateRouter.resume();
  }
}
