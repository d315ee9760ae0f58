import { DestroyRef, Signal, computed, inject, signal } from '@angular/core';

import { Auth } from '../session/auth';
import { OwnFailure, RequestFailure, isBug, shownFailure } from '../session/failure-styles';
import { Translations } from '../startup/translations';
import { FailedChanges } from './failed-changes';

/**
 * Milliseconds to read what somebody else has changed, or what an earlier attempt has created. An impatient second click
 * would replace the one, and repeat the other.
 */
const READING_TIME = 1500;

/**
 * Sends a request that saves or deletes something. While it is running, further calls are ignored. After a failure the
 * form keeps its input, and shows `failure`, for example in a `vn-save-bar`. Lists load their rows again, since the
 * service may have refused the change because of something that they don't show yet.
 */
export class Sending {
  private readonly failedChanges = inject(FailedChanges);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;
  private readonly left = new AbortController();
  private readonly sending = signal(false);
  private readonly lastFailure = signal<RequestFailure | undefined>(undefined);
  private readonly unread = signal(false);

  readonly underWay = this.sending.asReadonly();
  readonly failure = this.lastFailure.asReadonly();
  /** Whether nobody can have read yet what the next call would replace or repeat. Calls are ignored until then. */
  readonly isUnread = this.unread.asReadonly();

  /** `tell` is called with each failure, for forms that have no place to show it. */
  constructor(private readonly tell?: (failure: RequestFailure) => void) {
    inject(DestroyRef).onDestroy(() => this.left.abort());
  }

  /**
   * Returns true if the request succeeded, the component still exists and the session hasn't ended. A failure isn't shown
   * on the login page. `abortSignal` is aborted when the component is destroyed.
   */
  async run(send: (abortSignal: AbortSignal) => Promise<unknown>): Promise<boolean> {
    if (this.sending() || this.isUnread()) {
      return false;
    }
    const sender = this.user()?.id;
    this.sending.set(true);
    this.forgive();
    try {
      await send(this.left.signal);
      return this.user()?.id === sender && !this.left.signal.aborted;
    } catch (failure) {
      const shown = shownFailure(failure, this.translations);
      if (this.user()?.id === sender) {
        this.lastFailure.set(shown);
        if (shown.changes || (failure instanceof OwnFailure && !failure.unanswered)) {
          this.unread.set(true);
          setTimeout(() => this.failure() === shown && this.unread.set(false), READING_TIME);
        }
        this.tell?.(shown);
        this.failedChanges.tell();
      }
      if (isBug(failure)) {
        throw failure;
      }
      return false;
    } finally {
      this.sending.set(false);
    }
  }

  /**
   * The failure to show beside the state that the request changes. A lost response is no failure any more as soon as a
   * reload has shown that the change was made.
   */
  failureUnless(isDone: () => boolean): Signal<RequestFailure | undefined> {
    return computed(() => (this.failure()?.unanswered && isDone() ? undefined : this.failure()));
  }

  /** Clears the failure, for example when the form is opened again. */
  forgive(): void {
    this.lastFailure.set(undefined);
    this.unread.set(false);
  }
}
