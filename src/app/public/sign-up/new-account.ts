import { inject, signal } from '@angular/core';

import { Auth } from '../../session/auth';
import { RequestFailure, isRefusal } from '../../session/failure-styles';
import type { Credentials } from '../../session/login-srv';

/**
 * Creates an account and signs its owner in. If the service's response is lost, the login shows whether the account
 * exists.
 */
export class NewAccount {
  private readonly auth = inject(Auth);
  private readonly created = signal(false);
  private mayExist = false;

  /** Whether the service has confirmed the new account. */
  readonly isCreated = this.created.asReadonly();

  /** Creates the account and signs in. Returns false if `abortSignal` was aborted. Rejects with a `RequestFailure`. */
  async begin(
    credentials: Credentials,
    create: () => Promise<unknown>,
    abortSignal: AbortSignal,
  ): Promise<boolean> {
    const doubt = await this.doubtAfter(create);
    if (abortSignal.aborted) {
      return false;
    }
    try {
      return await this.auth.logIn(credentials, abortSignal);
    } catch (failure) {
      throw doubt ?? failure;
    }
  }

  /**
   * Creates the account. If a response was lost, the account may exist although the request failed: the failure is then
   * returned instead of thrown, and the login is tried.
   */
  private async doubtAfter(create: () => Promise<unknown>): Promise<RequestFailure | undefined> {
    try {
      await create();
      this.created.set(true);
      this.mayExist = true;
      return undefined;
    } catch (failure) {
      this.mayExist ||= isRefusal(failure) && failure.unanswered === true;
      if (this.mayExist) {
        return failure as RequestFailure;
      }
      throw failure;
    }
  }
}
