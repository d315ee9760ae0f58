import { computed, effect, inject, untracked } from '@angular/core';

import { BoxSyncService } from './box-sync-service';
import type { OpenBox } from './open-box';

/**
 * Tells a view the box that is open, and every other one that opens in its place: '' is the user's root,
 * `undefined` none at all. A box that is merely refreshed is not told again.
 */
export function followBox(open: (objid: OpenBox['objid'] | undefined) => void): void {
  const box = inject(BoxSyncService).value;
  const objid = computed(() => box()?.objid);
  effect(() => {
    const current = objid();
    untracked(() => open(current));
  });
}
