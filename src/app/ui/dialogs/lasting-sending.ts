import { DestroyRef, inject } from '@angular/core';

import { Sending } from '../../core/sending';
import { ToasterService } from '../toaster-service';

/** For dialogs that can be closed meanwhile: whoever has left hears of a failure all the same. `name` tells of what. */
export function lastingSending(name: () => string): Sending {
  const destroyRef = inject(DestroyRef);
  const toasterService = inject(ToasterService);
  return new Sending(({ error }) => {
    if (destroyRef.destroyed) {
      toasterService.failed(name(), error);
    }
  });
}
