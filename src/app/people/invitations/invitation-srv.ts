import { Injectable, inject } from '@angular/core';

import type { ImportResult, ImportedInvitation, OpenInvitation } from '../../../contract/invitations';
import { ChangeOnce } from '../../core/change-once';
import { unlessRefused } from '../../session/failure-styles';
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
  /** By the name of the file. After a lost response, the next attempt finds out whether everybody is invited already. */
  private readonly sentFiles = new Map<string, ChangeOnce<string>>();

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
    const sending =
      this.sentFiles.get(file) ??
      new ChangeOnce({
        // The service may refuse to list results while there are none.
        look: async () => JSON.stringify((await unlessRefused(this.getResults(file))) ?? []),
        // The service may record the results late. Without new ones, only the user sends the file again.
        hasArrived: (now, before) => now !== before || undefined,
        inDoubt: 'MISC.MAYBE_EARLIER',
      });
    this.sentFiles.set(file, sending);
    await sending.run(() => this.httpHandler.withLongTimeout.post(path`import/invitation/${file}`, { data }));
  }

  /** Loads the result of each invitation in a file. Empty until the invitations were sent. */
  getResults(file: string): Promise<ImportResult[]> {
    return withDefaults(this.httpHandler.get(path`saved/import/invitation/${file}`), [
      { username: '', email: '', status: '', comment: '' },
    ]);
  }
}
