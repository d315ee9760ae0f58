/*
 * Requests the user's received invitations and puts them in the inherited list, with `loading`
 * running the request.
 */
import { Injectable, inject } from '@angular/core';

import type { ReceivedInvitation } from '../../contract/invitations';
import { ListStore } from '../core/list-store';
import { Loading } from '../core/loading';
import { PlcsExplSrv } from './plcs-expl-srv';

/** The user's unanswered invitations. */
@Injectable({ providedIn: 'root' })
export class InvSynchronizer extends ListStore<ReceivedInvitation> {
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  readonly loading = new Loading<true>();

  constructor() {
    super('from_name', 'from_img', 'group_name', 'place_name', 'place_img');
  }

  load(): Promise<void> {
    return this.loading.ask(async (abortSignal) => {
      const received = await this.plcsExplSrv.getInvitations();
      // The signal isn't passed to `getInvitations`, so an aborted request may still be answered.
      // Without this check, that late answer would replace the list.
      if (!abortSignal.aborted) {
        this.setInitialArray(received);
      }
      return true;
    });
  }
}
