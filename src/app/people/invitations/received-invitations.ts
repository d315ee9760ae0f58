import { ElementRef, computed, inject } from '@angular/core';

import type { OxelRow } from '../../../contract/boxes';
import type { ReceivedInvitation } from '../../../contract/invitations';
import { Sending } from '../../core/sending';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { InvitationAnswers } from '../../stores/invitation-answers';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { focusBeside } from '../../ui/focus-beside';

/**
 * Accepts and declines the invitations that the user has received, one at a time, since each answer changes the list.
 * The view has to show each invitation in an `li`: after an answer, the focus moves to the one beside it.
 */
export class ReceivedInvitations {
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly invitationAnswers = inject(InvitationAnswers);
  private readonly invSynchronizer = inject(InvSynchronizer);
  private readonly sending = new Sending(({ error }) => {
    this.notice = this.dialogBoxService.showError(error);
  });
  /** Resolves when the latest error message is closed. */
  private notice?: Promise<void>;
  private readonly answered = this.invitationAnswers.answered;

  readonly loading = this.invSynchronizer.loading;
  readonly items = this.invSynchronizer.items;
  readonly isEmpty = computed(
    () => this.loading.answer() === true && !this.loading.failure() && this.items().length === 0,
  );
  readonly areBusy = computed(() => this.answered() !== undefined);

  /** `joined` is called with the Oxel that the user has joined. */
  constructor(private readonly joined: (oxel: OxelRow) => void) {}

  isAnswering({ id }: ReceivedInvitation): boolean {
    return this.answered()?.id === id;
  }

  accept(invitation: ReceivedInvitation): Promise<void> {
    return this.answer(invitation, async () => {
      const oxel = await this.invitationAnswers.accept(invitation);
      if (oxel) {
        this.boxesSynchronizer.broadcast('placeAdded', oxel);
        this.joined(oxel);
      }
    });
  }

  decline(invitation: ReceivedInvitation): Promise<void> {
    return this.answer(invitation, () => this.invitationAnswers.decline(invitation));
  }

  private async answer(invitation: ReceivedInvitation, send: () => Promise<void>): Promise<void> {
    if (this.areBusy()) {
      return;
    }
    const restoreFocus = focusBeside(document.activeElement?.closest('li') ?? this.host);
    this.answered.set(invitation);
    const isDone = await this.sending
      .run(async () => {
        await send();
        this.invSynchronizer.takeOutArray([invitation]);
      })
      .finally(() => this.answered.set(undefined));
    // Reload after a refusal too, since the invitation may have been answered elsewhere. Reload at once: the response
    // to an earlier request may still contain the invitation and would bring it back.
    const loaded = this.invSynchronizer.load();
    if (isDone) {
      await restoreFocus();
    }
    await Promise.all([loaded, this.notice]);
    await restoreFocus();
  }
}
