import { Signal, inject, linkedSignal } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { hasCreatePermission } from '../../core/open-box';

/** For a dialog, to which an address may lead anybody. Whoever has begun to write there is left in peace. */
export function mayOfferHere(): Signal<boolean> {
  const box = inject(BoxSyncService).value;
  return linkedSignal<boolean, boolean>({
    source: () => hasCreatePermission(box() ?? {}),
    computation: (may, before) => may || !!before?.value,
  });
}
