/*
 * Looks up an invitation by the two keys of its link and holds the result, with the invited
 * address in `to_mail`, in `invitation`. The request starts once, when the component is
 * initialized.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { Loading } from '../core/loading';
import { AddressPipe } from '../session/address-pipe';
import { StateRouter } from '../session/state-router';
import { TranslatePipe } from '../startup/translate-pipe';
import { VnLoading } from '../ui/vn-loading';
import { AccountSrv } from './account-srv';
import { VnRegistration } from './sign-up/vn-registration';

@Component({
  selector: 'vn-invited-sign-up',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnLoading, VnRegistration],
  templateUrl: './vn-invited-sign-up.html',
  styleUrl: './public-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnInvitedSignUp implements OnInit {
  private readonly accountSrv = inject(AccountSrv);
  protected readonly stateRouter = inject(StateRouter);

  /** Route parameters from the link in the invitation. */
  readonly key1 = input('');
  readonly key2 = input('');
  readonly cluster = input<string>();

  protected readonly invitation = new Loading<{ to_mail: string }>();

  ngOnInit(): void {
    // The keys are read here because inputs have no bound values yet in the constructor or in
    // field initializers, where both would still be empty strings.
    void this.invitation.ask(() => this.accountSrv.getInvitation(this.key1(), this.key2()));
  }
}
