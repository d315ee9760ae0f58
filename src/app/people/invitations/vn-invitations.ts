import { ChangeDetectionStrategy, Component, ElementRef, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiCheckCircleOutline, mdiEmailOutline } from '@mdi/js';

import type { OxelRow } from '../../../contract/boxes';
import type { ReceivedInvitation } from '../../../contract/invitations';
import { appAddress } from '../../core/app-address';
import { Sending } from '../../core/sending';
import { AddressPipe } from '../../session/address-pipe';
import { holdSession } from '../../session/hold-session';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { focusBeside } from '../../ui/focus-beside';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { InvitationSrv } from './invitation-srv';

/** The invitations that the user has received, to be accepted or declined. */
@Component({
  selector: 'vn-invitations',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnAvatar, VnEmpty, VnIcon, VnLoading],
  templateUrl: './vn-invitations.html',
  styleUrl: './vn-invitations.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnInvitations {
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly invitationSrv = inject(InvitationSrv);
  private readonly invSynchronizer = inject(InvSynchronizer);

  protected readonly loading = this.invSynchronizer.loading;
  protected readonly invitations = this.invSynchronizer.items;
  protected readonly isEmpty = computed(
    () => this.loading.answer() && !this.loading.failure() && this.invitations().length === 0,
  );
  /** Into which the user has come since opening this page. */
  protected readonly joined = signal<readonly OxelRow[]>([]);
  /** One at a time: each answer changes the list. */
  protected readonly answering = new Sending(({ error }) => {
    this.notice = this.dialogBoxService.showError(error);
  });
  /** Of the last refusal, until it is closed. */
  private notice?: Promise<void>;
  protected readonly answered = signal<ReceivedInvitation | undefined>(undefined);
  protected readonly icons = { joined: mdiCheckCircleOutline, none: mdiEmailOutline };
  protected readonly appAddress = appAddress;

  constructor() {
    void this.invSynchronizer.load();
  }

  protected accept(invitation: ReceivedInvitation): Promise<void> {
    return this.answer(invitation, async () => {
      const checkSession = holdSession();
      const oxel = await this.invitationSrv.accept(invitation);
      // Whoever has signed in meanwhile must not find it among their own.
      checkSession();
      if (oxel) {
        this.boxesSynchronizer.broadcast('placeAdded', oxel);
        this.joined.update((oxels) => [oxel, ...oxels.filter(({ id }) => id !== oxel.id)]);
      }
    });
  }

  protected decline(invitation: ReceivedInvitation): Promise<void> {
    return this.answer(invitation, () => this.invitationSrv.decline(invitation));
  }

  private async answer(invitation: ReceivedInvitation, send: () => Promise<void>): Promise<void> {
    if (this.answering.underWay()) {
      return;
    }
    const goOn = focusBeside(document.activeElement?.closest('li') ?? this.host);
    this.answered.set(invitation);
    if (await this.answering.run(send)) {
      this.invSynchronizer.takeOutArray([invitation]);
      await goOn();
    }
    // Also when it was refused: it may have been answered elsewhere.
    await Promise.all([this.invSynchronizer.load(), this.notice]);
    await goOn();
  }
}
