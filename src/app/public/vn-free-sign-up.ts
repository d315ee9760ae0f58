import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { DEFAULT_CLUSTER } from '../session/cluster-srv';
import { getCacheItem } from '../session/local-cache';
import { StateRouter } from '../session/state-router';
import { readStored } from '../session/stored';
import { TargetState, keepTargetState, targetForNewcomer } from '../session/target-state';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { TranslatePipe } from '../startup/translate-pipe';
import { VnRegistration } from './sign-up/vn-registration';

/**
 * Key in local storage of an email address that the form starts with. Another application may have stored it, so the
 * misspelling has to stay.
 */
const KNOWN_EMAIL = 'reigister-with-email';

/** Session storage key. Another application may name the screen here that opens after the sign-up. */
const BACK = 'backState';

/**
 * Sign-up page of all brands except Vontrel itself, whose visitors are redirected to another site. The phone app
 * displays this page for every brand.
 */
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
  private readonly back = readStored<TargetState['state']>(BACK, { name: '' }, sessionStorage);
  /** Page to open after the sign-up. Read now, since the first login of a user stores another one. */
  private readonly target = this.back ? { state: this.back, toParams: {} } : targetForNewcomer();

  /** Query parameter: the brand. */
  readonly cluster = input<string>();

  protected readonly isHere = computed(
    () =>
      this.settings.IS_PHONE_BUILD || (this.cluster() || DEFAULT_CLUSTER).toLowerCase() !== DEFAULT_CLUSTER,
  );
  protected readonly email = String(getCacheItem(KNOWN_EMAIL) ?? '');

  ngOnInit(): void {
    if (!this.isHere()) {
      // Replace the history entry, since Back would only redirect again.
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
