import { Injectable, inject, signal } from '@angular/core';

import type { OxelRow } from '../../contract/boxes';
import type { ReceivedInvitation } from '../../contract/invitations';
import { FIRST_CHOICE } from '../core/paged-list';
import { isRefusal } from '../session/failure-styles';
import { HttpHandler } from '../session/http-handler';
import type { UsualForm } from '../session/usual-form';
import { BoxesService } from './boxes-service';
import { PlcsExplSrv } from './plcs-expl-srv';

/** Accepts, declines or withdraws invitations. */
@Injectable({ providedIn: 'root' })
export class InvitationAnswers {
  private readonly boxesService = inject(BoxesService);
  private readonly httpHandler = inject(HttpHandler);
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  /**
   * The invitation that the user is answering. It can't be answered elsewhere on the page until the request has
   * finished.
   */
  readonly answered = signal<ReceivedInvitation | undefined>(undefined);

  /** Returns the Oxel that the user has joined, or `undefined` if it can't be loaded. */
  async accept({ id, place_name }: ReceivedInvitation): Promise<OxelRow | undefined> {
    const form = { action: 'accept', invid: id };
    const reply = await this.settle<[unknown, Pick<OxelRow, 'id'>[]?]>(form, id, () =>
      this.plcsExplSrv.getInvitations(),
    );
    const [joined] = reply?.[1] ?? [];
    const query = { ...FIRST_CHOICE, search: place_name, page: 1 };
    // The invitation is accepted, even if this fails.
    const oxels = await this.boxesService.getPlaces(query).catch(() => []);
    // The response may lack the id of the Oxel, or get lost.
    return oxels.find(({ id, name }) => (joined ? id === joined.id : name === place_name));
  }

  async decline({ id }: ReceivedInvitation): Promise<void> {
    await this.settle({ action: 'decline', invid: id }, id, () => this.plcsExplSrv.getInvitations());
  }

  /**
   * Sends `form`, which accepts, declines or withdraws an invitation. If the response gets lost but `list` no longer
   * contains the invitation, the request has succeeded, and `undefined` is returned.
   *
   * An error response is always rethrown, even if the invitation is gone: the user may have answered it in another
   * window.
   */
  async settle<Reply extends UsualForm<Reply>>(
    form: object,
    id: number,
    list: () => Promise<{ id: number }[]>,
  ): Promise<Reply | undefined> {
    try {
      return await this.httpHandler.post<Reply>('group/update', form);
    } catch (failure) {
      const isUnanswered = isRefusal(failure) && failure.unanswered === true;
      if (!isUnanswered || (await list()).some((open) => open.id === id)) {
        throw failure;
      }
      return undefined;
    }
  }
}
