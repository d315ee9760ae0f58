import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mdiEmailRemoveOutline } from '@mdi/js';
import { merge } from 'rxjs';

import type { OpenInvitation } from '../../../contract/invitations';
import { Broadcaster } from '../../core/broadcaster';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { removing } from '../../ui/dialogs/removing';
import type { Removal } from '../../ui/dialogs/vn-removal';
import { AboutPipe } from '../../ui/text/about-pipe';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { InvitationSrv } from './invitation-srv';

/** Unanswered invitations to the open box. Nothing is shown if the service refuses to list them for this user. */
@Component({
  selector: 'vn-pending-invitations',
  imports: [AboutPipe, TranslatePipe, VnAvatar, VnIcon, VnLoading],
  templateUrl: './vn-pending-invitations.html',
  styleUrl: './vn-pending-invitations.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPendingInvitations implements OnInit {
  private readonly invitationSrv = inject(InvitationSrv);
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly remove = removing();
  private readonly translations = inject(Translations);

  readonly contextId = input.required<number>();
  readonly isRow = input(false);

  protected readonly open = new Loading<readonly OpenInvitation[]>().reloadAfterFailedChange();
  /**
   * Ids of withdrawn invitations. They are hidden before the list is reloaded: otherwise the focus would return to a
   * card that is about to disappear.
   */
  private readonly takenBack = signal<readonly number[]>([]);
  protected readonly invitations = computed(() =>
    (this.open.answer() ?? []).filter(({ id }) => !this.takenBack().includes(id)),
  );
  protected readonly icon = mdiEmailRemoveOutline;

  constructor() {
    merge(inject(Broadcaster).on('PUSHER_INVITATION_EVENT'), this.peopleSynchronizer.on('invitationsChanged'))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.load());
  }

  ngOnInit(): void {
    this.load();
  }

  protected takeBack({ id, name }: OpenInvitation, card: HTMLElement): void {
    const removal: Removal = {
      name,
      question: this.translations.get('MISC.TAKE_BACK_ASKED'),
      run: async () => {
        await this.invitationSrv.takeBack(id, this.contextId());
        this.takenBack.update((ids) => [...ids, id]);
        this.peopleSynchronizer.broadcast('invitationsChanged');
      },
      done: 'MISC.TAKEN_BACK',
    };
    void this.remove(removal, card);
  }

  private load(): void {
    void this.open.ask(() => this.invitationSrv.getOpen(this.contextId()));
  }
}
