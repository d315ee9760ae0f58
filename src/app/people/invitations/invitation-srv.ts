import { Injectable, inject } from '@angular/core';

import type { ImportResult, ImportedInvitation, OpenInvitation } from '../../../contract/invitations';
import { isRefusal, unlessRefused } from '../../session/failure-styles';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { withDefaults } from '../../session/with-defaults';
import { InvitationAnswers } from '../../stores/invitation-answers';
import type { Addressee } from './addressees';

export interface Invitation {
  people: readonly Addressee[];
  groups: readonly number[];
  message: string;
  lang: string;
}

/** Requests that invite people and withdraw invitations. */
@Injectable({ providedIn: 'root' })
export class InvitationSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly invitationAnswers = inject(InvitationAnswers);

  /** Loads the unanswered invitations to a box. */
  async getOpen(contextId: number): Promise<OpenInvitation[]> {
    const open = this.httpHandler.get<{ invitations: OpenInvitation[] }>(
      path`context/${contextId}/invitations`,
    );
    return (await withDefaults(open, { invitations: [{ name: '', image: '' }] })).invitations;
  }

  /**
   * Invites people into groups of a box. `info` is a notice for the user, for example about people who belong to the
   * box already.
   */
  invite(objid: number, { people, groups, ...values }: Invitation): Promise<{ info?: string }> {
    const form = {
      ...values,
      action: 'invite',
      objid,
      to_name: people.length > 1 ? 'NA' : people[0].name,
      to_mail: people,
      groupid: groups.join('|'),
    };
    return withDefaults(this.httpHandler.post(path`context/${objid}/invitations`, form), { info: String });
  }

  async takeBack(id: number, contextId: number): Promise<void> {
    await this.invitationAnswers.settle({ action: 'delete-inv', tginv: id }, id, () =>
      this.getOpen(contextId),
    );
  }

  /** Loads the invitations from a file that is stored at the service. */
  async readFile(file: string): Promise<ImportedInvitation[]> {
    const read = this.httpHandler.withLongTimeout.get<{ invitations: ImportedInvitation[] }>(
      path`import/invitation/${file}`,
    );
    // No defaults for the rows, since `sendFile` returns them to the service.
    return (await withDefaults(read, { invitations: [] })).invitations;
  }

  /** Sends all invitations from a file. If the response is lost, new results show that the file was processed. */
  async sendFile(file: string, data: readonly ImportedInvitation[]): Promise<void> {
    const before = (await unlessRefused(this.readResults(file))) ?? '[]';
    try {
      await this.httpHandler.withLongTimeout.post(path`import/invitation/${file}`, { data });
    } catch (failure) {
      const isUnanswered = isRefusal(failure) && failure.unanswered === true;
      if (!isUnanswered || (await this.readResults(file)) === before) {
        throw failure;
      }
    }
  }

  /** Loads the result of each invitation in a file. Empty until the invitations were sent. */
  getResults(file: string): Promise<ImportResult[]> {
    return withDefaults(this.httpHandler.get(path`saved/import/invitation/${file}`), [
      { username: '', email: '', status: '', comment: '' },
    ]);
  }

  /** Returns the results as one text, to be compared. */
  private async readResults(file: string): Promise<string> {
    return JSON.stringify(await this.getResults(file));
  }
}
