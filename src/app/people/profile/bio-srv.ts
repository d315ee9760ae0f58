import { Injectable, inject } from '@angular/core';

import type { OxelBio } from '../../../contract/people';
import type { FieldLabels } from '../../core/field-labels';
import { isAsWritten, mergeChanges } from '../../core/merge-changes';
import { doOnce } from '../../core/once';
import { StaleCheck } from '../../core/stale-check';
import { OwnFailure } from '../../session/failure-styles';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { withDefaults } from '../../session/with-defaults';

export const BIOS_PER_PAGE = 3;

export const bioLabels: FieldLabels<OxelBio> = { user_oxel_title: 'NOUNS.TITLE', bio: 'MISC.BIO' };

/** A bio in the list of all bios of a person. */
export interface ListedBio {
  oxel_id: number;
  bio: string;
}

/**
 * Requests for the bios of people, who have a separate one in each Oxel. `contextId` is the id of any box in the Oxel.
 */
@Injectable({ providedIn: 'root' })
export class BioSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly staleCheck = inject(StaleCheck);

  async getBios(uid: string, page: number): Promise<{ data: ListedBio[]; total?: number }> {
    const bios = this.httpHandler.get<{ data: { bio: ListedBio }[]; total?: number }>(
      path`oxel/bio/${uid}`,
      // The first request lets the service choose the page size. If it returns more than `BIOS_PER_PAGE`, the second
      // page repeats some of these bios, and `PagedList` drops them.
      { ...(page > 1 && { page, per_page: BIOS_PER_PAGE }), anchor_link: true },
    );
    const { data, total } = await withDefaults(bios, { data: [{ bio: { bio: '' } }] });
    return { data: data.map(({ bio }) => bio), total };
  }

  /** Returns `false` if the person has no bio in this Oxel. */
  async getOxelBio(contextId: number, uid: string): Promise<OxelBio | false> {
    const { data } = await withDefaults(
      this.httpHandler.get<{ data?: OxelBio }>(path`oxel/bio/${contextId}/${uid}`),
      { data: () => ({ bio: '', user_oxel_title: '' }) },
    );
    return data ?? false;
  }

  /** Saves what differs between `before` and `after`, and returns the current bio. Changes by other users are kept. */
  async saveOxelBio(contextId: number, uid: string, before: OxelBio, after: OxelBio): Promise<OxelBio> {
    const address = path`oxel/bio/${contextId}/${uid}`;
    const now = await this.getOxelBio(contextId, uid);
    const { user_oxel_title, bio } = now ? mergeChanges(before, after, now) : after;
    const values = { user_oxel_title, ...(bio && { bio }) };
    const isSaved = async () => isAsWritten((await this.getOxelBio(contextId, uid)) || {}, values);
    await (now
      ? this.httpHandler.put(address, values)
      : doOnce(() => this.httpHandler.post(address, values), isSaved));
    return { user_oxel_title, bio };
  }

  /** Deletes a bio that the user has seen as `bio`. `drop` removes it from the page. */
  deleteOxelBio(contextId: number, uid: string, bio: OxelBio, drop: () => unknown): Promise<void> {
    const find = async () => (await this.getOxelBio(contextId, uid)) || undefined;
    const values = ({ user_oxel_title, bio }: OxelBio) => ({ user_oxel_title, bio });
    const remove = async () => {
      const address = path`oxel/bio/${contextId}/${uid}`;
      const { msg } = await this.httpHandler.deleteItem<{ msg?: string }>(address);
      if (!msg) {
        throw new OwnFailure('MISC.BIO_NOT_DELETED');
      }
    };
    return this.staleCheck.delete({ item: bio, find, values, labels: bioLabels }, { remove, drop });
  }
}
