import { Injectable, inject } from '@angular/core';

import type { OxelRow } from '../../../contract/boxes';
import type {
  ImportResult,
  ImportedInvitation,
  OpenInvitation,
  ReceivedInvitation,
} from '../../../contract/invitations';
import { sameId } from '../../core/ids';
import { FIRST_CHOICE } from '../../core/paged-list';
import { isRefusal } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { BoxesService } from '../../stores/boxes-service';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import type { Addressee } from './addressees';

export interface Invitation {
  people: readonly Addressee[];
  groups: readonly number[];
  message: string;
  lang: string;
}

/** Inviting, taking back and answering. */
@Injectable({ providedIn: 'root' })
export class InvitationSrv {
  private readonly boxesService = inject(BoxesService);
  private readonly httpHandler = inject(HttpHandler);
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  /** Into a box, not answered yet. */
  async getOpen(contextId: number): Promise<OpenInvitation[]> {
    const { invitations } = await this.httpHandler.get<{ invitations: OpenInvitation[] }>(
      path`context/${contextId}/invitations`,
    );
    return invitations;
  }

  /** `info` tells what is particular about it, such as who is there already. */
  invite(
    objid: number,
    { people, groups, ...words }: Invitation,
  ): Promise<OpenInvitation & { info?: string }> {
    return this.httpHandler.post(path`context/${objid}/invitations`, {
      ...words,
      action: 'invite',
      objid,
      to_name: people.length > 1 ? 'NA' : people[0].name,
      to_mail: people,
      groupid: groups.join('|'),
    });
  }

  async takeBack(id: number, contextId: number): Promise<void> {
    await this.settle({ action: 'delete-inv', tginv: id }, id, () => this.getOpen(contextId));
  }

  /** Hands back the Oxel that the user belongs to from now on. */
  async accept({ id, place_name }: ReceivedInvitation): Promise<OxelRow | undefined> {
    const form = { action: 'accept', invid: id };
    const reply = await this.settle<[unknown, OxelRow[]]>(form, id, () => this.plcsExplSrv.getInvitations());
    if (reply) {
      return reply[1][0];
    }
    const oxels = await this.boxesService.getPlaces({ ...FIRST_CHOICE, search: place_name, page: 1 });
    return oxels.find(({ name }) => name === place_name);
  }

  async decline({ id }: ReceivedInvitation): Promise<void> {
    await this.settle({ action: 'decline', invid: id }, id, () => this.plcsExplSrv.getInvitations());
  }

  /** Those in a file that the service has. */
  async readFile(file: string): Promise<ImportedInvitation[]> {
    const { invitations } = await this.httpHandler.get<{ invitations: ImportedInvitation[] }>(
      path`import/invitation/${file}`,
    );
    return invitations;
  }

  /** What came of it tells whether it was done, when no answer does. */
  async sendFile(file: string, data: readonly ImportedInvitation[]): Promise<void> {
    const checkSession = holdSession();
    try {
      await this.httpHandler.post(path`import/invitation/${file}`, { data });
    } catch (failure) {
      checkSession();
      if (!isUnanswered(failure) || (await this.getResults(file)).length === 0) {
        throw failure;
      }
    }
  }

  /** Nothing, as long as nobody was invited from it. */
  getResults(file: string): Promise<ImportResult[]> {
    return this.httpHandler.get(path`saved/import/invitation/${file}`);
  }

  /**
   * Without an answer it is done when the invitation is gone; there is no reply then. After a refusal that would prove
   * nothing: somebody may have been quicker, with the opposite.
   */
  private async settle<Reply>(
    form: object,
    id: number,
    list: () => Promise<{ id: number }[]>,
  ): Promise<Reply | undefined> {
    const checkSession = holdSession();
    try {
      return await this.httpHandler.post<Reply>('group/update', form);
    } catch (failure) {
      checkSession();
      if (!isUnanswered(failure) || (await list()).some((open) => sameId(open.id, id))) {
        throw failure;
      }
      return undefined;
    }
  }
}

const isUnanswered = (failure: unknown): boolean => isRefusal(failure) && failure.unanswered === true;
