import { computed, effect, inject, untracked } from '@angular/core';

import { BoxSyncService } from './box-sync-service';
import type { OpenBox } from './open-box';

/**
 * Calls `open` with the id of the open box, now and whenever another box opens, but not when the same box is refreshed.
 * The id is `''` at the root above all Oxels, and `undefined` if no box is open.
 */
export function followBox(open: (objid: OpenBox['objid'] | undefined) => void): void {
  const box = inject(BoxSyncService).value;
  const objid = computed(() => box()?.objid);
  effect(() => {
    const current = objid();
    untracked(() => open(current));
  });
}
