import { Injectable, computed, inject } from '@angular/core';

import type { Box } from '../../contract/boxes';
import { Auth } from '../session/auth';
import { BoxScope } from './box-scope';
import { BoxSyncService } from './box-sync-service';
import { sameId } from './ids';
import { BoxDetails, OpenBox, rootBox } from './open-box';
import { placeQuota } from './quota-status';

/** Builds the open box from the service's responses and publishes it. Sends no requests itself. */
@Injectable({ providedIn: 'root' })
export class Streamdatasynch {
  private readonly auth = inject(Auth);
  private readonly boxScope = inject(BoxScope);
  private readonly boxSyncService = inject(BoxSyncService);

  /** Quotas of the open box, or `undefined` at the root above all Oxels. */
  readonly placeQuota = computed(() => {
    const box = this.boxSyncService.value();
    return box?.objid ? placeQuota(box) : undefined;
  });

  /** Opens a box, or refreshes the open one. */
  setMainData({ id, place_id, ...reply }: Box): void {
    const open = this.boxSyncService.value();
    // The details are loaded by a second request. Until then, a refreshed box keeps those that it had.
    const details = open?.objid === id ? { placetype: open.placetype, edit: open.edit } : {};
    this.announce({
      ...reply,
      objid: id,
      realPlaceId: place_id || id,
      placetype: '',
      extra_apps: reply.extra_apps ?? [],
      isOwner: reply.owner_id === this.auth.user()?.id,
      ...details,
    });
  }

  /** Adds the details to the open box, unless another box has been opened since they were requested. */
  setMainDetails(id: number, details: BoxDetails): void {
    const open = this.boxSyncService.value();
    if (open?.objid === id) {
      const { edit, placetype, icon, place_image, place_name } = details;
      this.boxSyncService.set({ ...open, edit, placetype, icon, place_image, place_name });
    }
  }

  setMainDatatoOxel(): void {
    this.announce(rootBox);
  }

  /**
   * Closes the open box. Used when the next one can't be opened, since the previous box must not stay visible under the
   * new URL.
   */
  close(): void {
    this.announce(undefined);
  }

  private announce(box: OpenBox | undefined): void {
    // Before opening another box, end the `BoxScope`, which empties the lists of the previous one. Otherwise, they
    // would be visible under the name of the new box.
    if (!sameId(this.boxSyncService.value()?.objid, box?.objid)) {
      this.boxScope.end();
    }
    this.boxSyncService.set(box);
  }
}
