import { inject } from '@angular/core';

import { Sending } from '../../core/sending';
import { DialogBoxService } from './dialog-box-service';

/** For forms that say in a notice why something was not sent. */
export function noticedSending(): Sending {
  const dialogBoxService = inject(DialogBoxService);
  return new Sending(({ error }) => void dialogBoxService.showError(error));
}
