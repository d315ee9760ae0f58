import { Signal, inject, linkedSignal } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { hasCreatePermission } from '../../core/open-box';

/**
 * Returns whether the user may create offers in the open box. Dialogs need this check because a URL can open them for
 * any user. The value stays true once it was, so that a form in use never disappears.
 */
export function mayOfferHere(): Signal<boolean> {
  const box = inject(BoxSyncService).value;
  return linkedSignal<boolean, boolean>({
    source: () => hasCreatePermission(box() ?? {}),
    computation: (may, before) => may || !!before?.value,
  });
}
