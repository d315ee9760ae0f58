import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mdiEmailRemoveOutline } from '@mdi/js';
import { merge } from 'rxjs';

import type { OpenInvitation } from '../../../contract/invitations';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import { Loading } from '../../core/loading';
import { hasCreatePermission } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { focusBeside } from '../../ui/focus-beside';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { PeopleSynchronizer } from '../people-synchronizer';
import { InvitationSrv } from './invitation-srv';

/** Who was invited into the open box and has not answered yet, for those who may invite there. */
@Component({
  selector: 'vn-pending-invitations',
  imports: [TranslatePipe, VnAvatar, VnIcon, VnLoading],
  templateUrl: './vn-pending-invitations.html',
  styleUrl: './vn-pending-invitations.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPendingInvitations {
  private readonly box = inject(BoxSyncService).value;
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly invitationSrv = inject(InvitationSrv);

  readonly contextId = input.required<number>();
  readonly isRow = input(false);

  private readonly mayInvite = computed(() => hasCreatePermission(this.box() ?? {}));
  protected readonly open = new Loading<readonly OpenInvitation[]>();
  /** Gone at once, not only with the next answer: the keyboard goes on from there. */
  private readonly takenBack = signal<readonly number[]>([]);
  protected readonly invitations = computed(() =>
    (this.open.answer() ?? []).filter(({ id }) => !this.takenBack().includes(id)),
  );
  protected readonly icon = mdiEmailRemoveOutline;

  constructor() {
    effect(() => {
      this.contextId();
      this.mayInvite();
      untracked(() => this.load());
    });
    merge(
      inject(Broadcaster).on('PUSHER_INVITATION_EVENT'),
      inject(PeopleSynchronizer).on('invitationsChanged'),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.load());
  }

  protected async takeBack(invitation: OpenInvitation): Promise<void> {
    const load = () => import('./vn-take-back').then((m) => m.VnTakeBack);
    const goOn = focusBeside(document.activeElement?.closest('li') ?? this.host);
    if (await this.dialogBoxService.open(load, { invitation, contextId: this.contextId() })) {
      this.takenBack.update((ids) => [...ids, invitation.id]);
    }
    await goOn();
  }

  private load(): void {
    if (this.mayInvite()) {
      void this.open.ask(() => this.invitationSrv.getOpen(this.contextId()));
    } else {
      this.open.clear();
    }
  }
}
