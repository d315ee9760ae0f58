import { inject, signal } from '@angular/core';

import { Auth } from '../session/auth';
import { isRefusal } from '../session/failure-styles';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';

/** What a form sends: once at a time, and with a word about it when it fails. The form stays as it is. */
export class Sending {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly user = inject(Auth).user;
  private readonly sending = signal(false);

  readonly underWay = this.sending.asReadonly();

  /** Whether it was sent. Whoever signs in before the answer hears nothing of it. */
  async run(send: () => Promise<void>): Promise<boolean> {
    if (this.sending()) {
      return false;
    }
    const sender = this.user()?.id;
    this.sending.set(true);
    try {
      await send();
      return this.user()?.id === sender;
    } catch (failure) {
      if (!isRefusal(failure)) {
        throw failure;
      }
      if (this.user()?.id === sender) {
        void this.dialogBoxService.showError(failure.error);
      }
      return false;
    } finally {
      this.sending.set(false);
    }
  }
}
