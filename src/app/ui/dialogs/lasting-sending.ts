import { DestroyRef, inject } from '@angular/core';

import { Sending } from '../../core/sending';
import { ToasterService } from '../toaster-service';

/**
 * For dialogs that can be closed meanwhile: whoever has left hears of a failure all the same. `name` tells of what,
 * `isAway` whether the user looks at something else although nothing was closed.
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
