import { Injectable } from '@angular/core';
import { Subject, auditTime } from 'rxjs';

/** Changes that fail within this time, in milliseconds, count as one. */
const AT_ONCE = 100;

/**
 * Tells views that a change has failed, or that something the user has opened is gone, so that they load again what they
 * show. Somebody else may have deleted, moved or finished what the user wanted to change, or withdrawn the right to change
 * it. Also tells about a change that was saved after a login had replaced its page.
 */
@Injectable({ providedIn: 'root' })
export class FailedChanges {
  private readonly failed = new Subject<void>();

  readonly heard = this.failed.pipe(auditTime(AT_ONCE));

  tell(): void {
    this.failed.next();
  }
}
