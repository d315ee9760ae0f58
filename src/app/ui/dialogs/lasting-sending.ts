import { DestroyRef, inject } from '@angular/core';

import { Sending } from '../../core/sending';
import { ToasterService } from '../toaster-service';

/**
 * A `Sending` for dialogs that can be closed during the request. A toast then reports a failure, and mentions `name`.
 * `isAway` returns `true` if the user has moved on to something else without closing the view.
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
