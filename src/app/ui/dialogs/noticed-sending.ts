import { inject } from '@angular/core';

import { Sending } from '../../core/sending';
import { DialogBoxService } from './dialog-box-service';

/** Sends requests of a view that has no room for an error text. Failures are shown in a dialog. */
export function noticedSending(): Sending {
  const dialogBoxService = inject(DialogBoxService);
  return new Sending(({ error }) => void dialogBoxService.showError(error));
}
