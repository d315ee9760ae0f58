import { inject, signal } from '@angular/core';

import { isRefusal } from '../session/failure-styles';
import { DialogBoxService } from './dialog-box-service';

/** What a form sends: once at a time, and with a word about it when it fails. The form stays as it is. */
export class Sending {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly sending = signal(false);

  readonly underWay = this.sending.asReadonly();

  async run(send: () => Promise<void>): Promise<void> {
    if (this.sending()) {
      return;
    }
    this.sending.set(true);
    try {
      await send();
    } catch (failure) {
      if (!isRefusal(failure)) {
        throw failure;
      }
      void this.dialogBoxService.showError(failure.error);
    } finally {
      this.sending.set(false);
    }
  }
}
