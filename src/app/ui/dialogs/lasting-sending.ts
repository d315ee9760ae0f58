import { DestroyRef, inject } from '@angular/core';

import { Sending } from '../../core/sending';
import { ToasterService } from '../toaster-service';

/**
 * Sends the request of a dialog that the user may close before the response. If the request then fails, a toast shows
 * `name` and the reason. `isAway` returns `true` if the user has moved on to something else without closing the dialog.
 */
export function lastingSending(name: () => string, isAway = () => false): Sending {
  const destroyRef = inject(DestroyRef);
  const toasterService = inject(ToasterService);
  return new Sending(({ error }) => {
    if (destroyRef.destroyed || isAway()) {
      toasterService.failed(name(), error);
    }
  });
}
