import { DestroyRef, inject, signal } from '@angular/core';

import { Auth } from '../session/auth';
import { RequestFailure, shownFailure } from '../session/failure-styles';
import { Translations } from '../startup/translations';

/**
 * What somebody sends, saves or deletes: once at a time, to its end. What was typed stays as it is when that
 * fails, and the failure is told beside it, by `vn-save-bar` for example.
 */
export class Sending {
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;
  private readonly left = new AbortController();
  private readonly sending = signal(false);
  private readonly lastFailure = signal<RequestFailure | undefined>(undefined);

  readonly underWay = this.sending.asReadonly();
  readonly failure = this.lastFailure.asReadonly();

  /** `tell` is for forms that have no room for a failure of their own. */
  constructor(private readonly tell?: (failure: RequestFailure) => void) {
    inject(DestroyRef).onDestroy(() => this.left.abort());
  }

  /**
   * True when it went well, and whoever sent it is still here to go on. The next user hears nothing of a failure.
   * `left` is aborted when the view goes.
   */
  async run(send: (left: AbortSignal) => Promise<unknown>): Promise<boolean> {
    if (this.sending()) {
      return false;
    }
    const sender = this.user()?.id;
    this.sending.set(true);
    this.forgive();
    try {
      await send(this.left.signal);
      return this.user()?.id === sender && !this.left.signal.aborted;
    } catch (failure) {
      const told = shownFailure(failure, this.translations.get('NOTIFICATIONS.ON_ERROR'));
      if (this.user()?.id === sender) {
        this.lastFailure.set(told);
        this.tell?.(told);
      }
      if (told !== failure) {
        throw failure;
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
