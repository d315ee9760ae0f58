import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { mdiBellOutline } from '@mdi/js';
import { filter, map, merge, takeUntil, timer } from 'rxjs';

import { Broadcaster } from '../../core/broadcaster';
import { MessageSyncService } from '../../core/message-sync-service';
import { TopBar } from '../../core/top-bar';
import { written } from '../../core/written';
import { VnBreadcrumb } from '../../navigation/vn-breadcrumb';
import { AddressPipe } from '../../session/address-pipe';
import { TranslatePipe } from '../../startup/translate-pipe';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { VnOxelIcon } from '../../ui/vn-oxel-icon';
import { VnHeaderItem } from './vn-header-item';
import { VnLastMessages } from './vn-last-messages';
import { VnUserMenu } from './vn-user-menu';

/** Milliseconds after which the invitations are loaded even if the live channel isn't connected yet. */
const LONGEST_WAIT = 1000;

/** Top bar with the logo, the breadcrumb, news and the user menu. */
@Component({
  selector: 'vn-app-header',
  imports: [
    AddressPipe,
    NgTemplateOutlet,
    RouterLink,
    TranslatePipe,
    VnBreadcrumb,
    VnHeaderItem,
    VnLastMessages,
    VnOxelIcon,
    VnUserMenu,
  ],
  templateUrl: './vn-app-header.html',
  styleUrl: './vn-app-header.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'banner' },
})
export class VnAppHeader {
  private readonly invSynchronizer = inject(InvSynchronizer);

  /** Short notice that the open page displays in the top bar. */
  protected readonly notice = inject(TopBar).notice;
  protected readonly isInvited = computed(() => this.invSynchronizer.items().length > 0);
  readonly hasNewMessages = toSignal(
    merge(
      written().others.pipe(map(() => true)),
      // Remove the dot for new messages when the user opens the latest ones.
      inject(Broadcaster)
        .on('NEW_MESSAGE_UPDATE')
        .pipe(map(() => false)),
      inject(Broadcaster).on('NEW_MESSAGE_NOTIFICATION'),
    ),
    { initialValue: false },
  );
  protected readonly bell = mdiBellOutline;

  constructor() {
    // Load the invitations after the live channel is connected. Otherwise an invitation that arrives in between would
    // be missed.
    const listening = inject(MessageSyncService)
      .on('listening')
      .pipe(filter(({ again }) => !again));
    merge(
      inject(Broadcaster).on('PUSHER_INVITATION_EVENT'),
      listening,
      timer(LONGEST_WAIT).pipe(takeUntil(listening)),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.invSynchronizer.load());
  }
}
