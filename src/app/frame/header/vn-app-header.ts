import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { mdiBellOutline } from '@mdi/js';

import { Broadcaster } from '../../core/broadcaster';
import { Loading } from '../../core/loading';
import { VnBreadcrumb } from '../../navigation/vn-breadcrumb';
import { AddressPipe } from '../../session/address-pipe';
import { TenantChoice } from '../../session/tenant-choice';
import { TranslatePipe } from '../../startup/translate-pipe';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { VnLogo } from '../../ui/vn-logo';
import { InvSynchronizer } from './inv-synchronizer';
import { VnHeaderItem } from './vn-header-item';
import { VnLastMessages } from './vn-last-messages';
import { VnUserMenu } from './vn-user-menu';

/** The top bar: the way home, where one is, what is new, and who one is. */
@Component({
  selector: 'vn-app-header',
  imports: [
    AddressPipe,
    RouterLink,
    TranslatePipe,
    VnBreadcrumb,
    VnHeaderItem,
    VnLastMessages,
    VnLogo,
    VnUserMenu,
  ],
  templateUrl: './vn-app-header.html',
  styleUrl: './vn-app-header.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'banner' },
})
export class VnAppHeader {
  private readonly invSynchronizer = inject(InvSynchronizer);
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly invitations = new Loading<void>();

  protected readonly brand = inject(TenantChoice).brand;
  protected readonly isInvited = computed(() => this.invSynchronizer.items().length > 0);
  protected readonly hasNewMessages = toSignal(inject(Broadcaster).on('NEW_MESSAGE_NOTIFICATION'), {
    initialValue: false,
  });
  protected readonly bell = mdiBellOutline;

  constructor() {
    this.askInvitations();
    inject(Broadcaster)
      .on('PUSHER_INVITATION_EVENT')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.askInvitations());
  }

  /** Nobody asked for them here: when they don't come, their own page is the place to say so. */
  private askInvitations(): void {
    void this.invitations.ask(async (left) => {
      const received = await this.plcsExplSrv.getInvitations();
      if (!left.aborted) {
        this.invSynchronizer.setInitialArray(received);
      }
    });
  }
}
