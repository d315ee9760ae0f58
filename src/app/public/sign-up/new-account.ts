import { inject, signal } from '@angular/core';

import { Auth } from '../../session/auth';
import { RequestFailure, isRefusal } from '../../session/failure-styles';
import type { Credentials } from '../../session/login-srv';

/** Created once, however often that is tried, and its owner signed in. */
export class NewAccount {
  private readonly auth = inject(Auth);
  private readonly created = signal(false);
  private mayExist = false;

  /** The service has said so. */
  readonly isCreated = this.created.asReadonly();

  /** False when `left` has ended. Rejects with a `RequestFailure`. */
  async begin(who: Credentials, create: () => Promise<unknown>, left: AbortSignal): Promise<boolean> {
    const doubt = await this.doubtAfter(create);
    if (left.aborted) {
      return false;
    }
    try {
      return await this.auth.logIn(who, left);
    } catch (failure) {
      throw doubt ?? failure;
    }
  }

  /** Hands back the failure of a try that may have gone well: only signing in can tell. */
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
