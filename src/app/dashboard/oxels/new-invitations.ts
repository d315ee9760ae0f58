import { Injectable, computed, inject, signal } from '@angular/core';

import { appAddress } from '../../core/app-address';
import { InvSynchronizer } from '../../stores/inv-synchronizer';

/** Invitations that the user hasn't answered yet, for the notices on the dashboard. */
@Injectable({ providedIn: 'root' })
export class NewInvitations {
  private readonly invSynchronizer = inject(InvSynchronizer);
  private readonly closed = signal<readonly number[]>([]);

  readonly count = computed(() => this.invSynchronizer.items().length);
  readonly text = computed(() =>
    this.count() === 1
      ? 'INSIDE_PAGE.SUMMARY_OXEL.NEW_INVITATION'
      : 'INSIDE_PAGE.SUMMARY_OXEL.NEW_INVITATIONS',
  );
  readonly address = appAddress('', 'invitations');
  /**
   * True once the request for invitations is over, whether it has succeeded or failed. Until then, it is unknown
   * whether there are any.
   */
  readonly haveCome = computed(() => {
    const { answer, failure } = this.invSynchronizer.loading;
    return answer() === true || !!failure();
  });
  /** Whether an invitation has arrived since the user closed the notice. */
  readonly areNews = computed(() =>
    this.invSynchronizer.items().some(({ id }) => !this.closed().includes(id)),
  );

  close(): void {
    this.closed.set(this.invSynchronizer.items().map(({ id }) => id));
  }
}
