import { DestroyRef, inject } from '@angular/core';

import { Sending } from '../../core/sending';
import { ToasterService } from '../toaster-service';

/**
 * Sends requests of a component that the user may close before the response. If a request then fails, a toast shows
 * `name` and the error. Pass `isAway` if leaving doesn't destroy the component, for example when the user opens another
 * tab.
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
