import { Injectable, inject } from '@angular/core';

import { Scope, SessionScope } from '../session/session-scope';

/**
 * Lifetime of the open box. Stores that `join` it are emptied when another box opens or the session ends, but not when
 * the same box is refreshed.
 */
@Injectable({ providedIn: 'root' })
export class BoxScope extends Scope {
  constructor() {
    super();
    inject(SessionScope).join(() => this.end());
  }
}
