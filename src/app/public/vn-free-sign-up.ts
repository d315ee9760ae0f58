import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { TranslatePipe } from '../startup/translate-pipe';

/** Says where to sign up: the form for it is not part of this client yet. */
@Component({
  selector: 'vn-free-sign-up',
  imports: [AddressPipe, RouterLink, TranslatePipe],
  templateUrl: './vn-free-sign-up.html',
  styleUrl: './public-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFreeSignUp {
  protected readonly signUpPage = `${inject(ENVIRONMENT_GLOBALS).VN_SERVER}signup`;
}
