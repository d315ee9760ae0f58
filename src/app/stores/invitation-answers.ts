import { Injectable, inject } from '@angular/core';

import type { OxelRow } from '../../contract/boxes';
import type { ReceivedInvitation } from '../../contract/invitations';
import { sameId } from '../core/ids';
import { blankBox } from '../core/open-box';
import { FIRST_CHOICE } from '../core/paged-list';
import { isRefusal } from '../session/failure-styles';
import { fill } from '../session/filled';
import { holdSession } from '../session/hold-session';
import { HttpHandler } from '../session/http-handler';
import { sessionSignal } from '../session/session-scope';
import { BoxesService } from './boxes-service';
import { PlcsExplSrv } from './plcs-expl-srv';

/** Ends an invitation: by an answer, or because it is taken back. */
@Injectable({ providedIn: 'root' })
export class InvitationAnswers {
  private readonly boxesService = inject(BoxesService);
  private readonly httpHandler = inject(HttpHandler);
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  /** The one that the user is answering, wherever on the page: no other place may send the opposite meanwhile. */
  readonly answered = sessionSignal<ReceivedInvitation | undefined>(undefined);

  /** Hands back the Oxel that the user belongs to from now on. */
  async accept({ id, place_name }: ReceivedInvitation): Promise<OxelRow | undefined> {
    const form = { action: 'accept', invid: id };
    const reply = await this.settle<[unknown, OxelRow[]]>(form, id, () => this.plcsExplSrv.getInvitations());
    if (reply) {
      return fill(reply[1], [blankBox])[0];
    }
    const oxels = await this.boxesService.getPlaces({ ...FIRST_CHOICE, search: place_name, page: 1 });
    return oxels.find(({ name }) => name === place_name);
  }

  async decline({ id }: ReceivedInvitation): Promise<void> {
    await this.settle({ action: 'decline', invid: id }, id, () => this.plcsExplSrv.getInvitations());
  }

  /**
   * Without an answer it is done when the invitation is gone; there is no reply then. After a refusal that would prove
   * nothing: somebody may have been quicker, with the opposite.
   */
  async settle<Reply>(
    form: object,
    id: number,
    list: () => Promise<{ id: number }[]>,
  ): Promise<Reply | undefined> {
    const checkSession = holdSession();
    try {
      return await this.httpHandler.post<Reply>('group/update', form);
    } catch (failure) {
      checkSession();
      const isUnanswered = isRefusal(failure) && failure.unanswered === true;
      if (!isUnanswered || (await list()).some((open) => sameId(open.id, id))) {
        throw failure;
      }
      return undefined;
    }
  }
}
