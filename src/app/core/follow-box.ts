import { computed, effect, inject, untracked } from '@angular/core';

import { BoxSyncService } from './box-sync-service';
import type { OpenBox } from './open-box';

/**
 * Calls `open` with the id of the open box, at first and whenever another box opens. `''` is the user's root,
 * `undefined` means that no box is open. Refreshing the same box calls nothing.
 */
export function followBox(open: (objid: OpenBox['objid'] | undefined) => void): void {
  const box = inject(BoxSyncService).value;
  const objid = computed(() => box()?.objid);
  effect(() => {
    const current = objid();
    untracked(() => open(current));
  });
}
