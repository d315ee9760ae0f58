import { Signal, inject, linkedSignal } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { hasCreatePermission } from '../../core/open-box';

/**
 * Returns whether the user may create courses and products in the open box. Once `true`, the signal stays `true`, so
 * that a form doesn't disappear while the user is filling it in.
 */
export function mayOfferHere(): Signal<boolean> {
  const box = inject(BoxSyncService).value;
  return linkedSignal<boolean, boolean>({
    source: () => hasCreatePermission(box() ?? {}),
    computation: (may, before) => may || !!before?.value,
  });
}
