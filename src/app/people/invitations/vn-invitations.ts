import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiCheckCircleOutline, mdiEmailOutline } from '@mdi/js';

import type { OxelRow } from '../../../contract/boxes';
import { appAddress } from '../../core/app-address';
import { AddressPipe } from '../../session/address-pipe';
import { TranslatePipe } from '../../startup/translate-pipe';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { ReceivedInvitations } from './received-invitations';

/** The invitations that the user has received, to be accepted or declined. */
@Component({
  selector: 'vn-invitations',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnAvatar, VnEmpty, VnIcon, VnLoading],
  templateUrl: './vn-invitations.html',
  styleUrl: './vn-invitations.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnInvitations {
  /** Oxels that the user has joined since this page was opened. */
  protected readonly joined = signal<readonly OxelRow[]>([]);
  protected readonly received = new ReceivedInvitations((oxel) =>
    this.joined.update((oxels) => [oxel, ...oxels.filter(({ id }) => id !== oxel.id)]),
  );
  protected readonly icons = { joined: mdiCheckCircleOutline, none: mdiEmailOutline };
  protected readonly appAddress = appAddress;

  constructor() {
    void inject(InvSynchronizer).load();
  }
}
