import { Injectable, computed, inject } from '@angular/core';

import type { Box } from '../../contract/boxes';
import { Auth } from '../session/auth';
import { BoxScope } from './box-scope';
import { BoxSyncService } from './box-sync-service';
import { sameId } from './ids';
import { BoxDetails, OpenBox, rootBox } from './open-box';
import { placeQuota } from './quota-status';

/** Keeps the open box: makes it of the service's replies and tells everybody. It asks for nothing itself. */
@Injectable({ providedIn: 'root' })
export class Streamdatasynch {
  private readonly auth = inject(Auth);
  private readonly boxScope = inject(BoxScope);
  private readonly boxSyncService = inject(BoxSyncService);

  /** Of the open box; the root has none. */
  readonly placeQuota = computed(() => {
    const box = this.boxSyncService.value();
    return box?.objid ? placeQuota(box) : undefined;
  });

  /** Opens a box, or refreshes the open one. */
  setMainData({ id, place_id, ...reply }: Box): void {
    const open = this.boxSyncService.value();
    // What the details have told holds until they are asked for again.
    const details = sameId(open?.objid, id) && open ? { placetype: open.placetype, edit: open.edit } : {};
    this.announce({
      ...reply,
      objid: id,
      realPlaceId: place_id || id,
      placetype: '',
      extra_apps: reply.extra_apps ?? [],
      isOwner: sameId(reply.owner_id, this.auth.user()?.id),
      ...details,
    });
  }

  /** Details of a box that has been left meanwhile change nothing. */
  setMainDetails(id: number | string, details: BoxDetails): void {
    const open = this.boxSyncService.value();
    if (open && sameId(open.objid, id)) {
      const { edit, placetype, icon, place_image, place_name } = details;
      this.boxSyncService.set({ ...open, edit, placetype, icon, place_image, place_name });
    }
  }

  setMainDatatoOxel(): void {
    this.announce(rootBox);
  }

  /** Where the next box does not open, the former one must not stay. */
  close(): void {
    this.announce(undefined);
  }

  private announce(box: OpenBox | undefined): void {
    // Emptied first, so that nobody sees the lists of one box under the name of another.
    if (!sameId(this.boxSyncService.value()?.objid, box?.objid)) {
      this.boxScope.end();
    }
    this.boxSyncService.set(box);
  }
}
