import { DestroyRef, inject, signal } from '@angular/core';

import { Auth } from '../session/auth';
import { RequestFailure, isRefusal } from '../session/failure-styles';

/**
 * What somebody sends, saves or deletes: once at a time, to its end. What was typed stays as it is when that
 * fails, and the failure is told beside it, by `vn-save-bar` for example.
 */
export class Sending {
  private readonly destroyRef = inject(DestroyRef);
  private readonly user = inject(Auth).user;
  private readonly sending = signal(false);
  private readonly lastFailure = signal<RequestFailure | undefined>(undefined);

  readonly underWay = this.sending.asReadonly();
  readonly failure = this.lastFailure.asReadonly();

  /** `tell` is for forms that have no room for a failure of their own. */
  constructor(private readonly tell?: (failure: RequestFailure) => void) {}

  /** Whether it went well, and whoever sent it is still there to go on. The next user hears nothing of it. */
  async run(send: () => Promise<void>): Promise<boolean> {
    if (this.sending()) {
      return false;
    }
    const sender = this.user()?.id;
    this.sending.set(true);
    this.forgive();
    try {
      await send();
      return this.user()?.id === sender && !this.destroyRef.destroyed;
    } catch (failure) {
      if (!isRefusal(failure)) {
        throw failure;
      }
      if (this.user()?.id === sender) {
        this.lastFailure.set(failure);
        this.tell?.(failure);
      }
      return false;
    } finally {
      this.sending.set(false);
    }
  }

  /** The user has turned to something else: the failure is no longer worth a word. */
  forgive(): void {
    this.lastFailure.set(undefined);
  }
}
