import { Injectable, inject } from '@angular/core';

import { Scope, SessionScope } from '../session/session-scope';

/** What belongs to the open box joins here. It ends when another box opens, not when this one is refreshed. */
@Injectable({ providedIn: 'root' })
export class BoxScope extends Scope {
  constructor() {
    super();
    inject(SessionScope).join(() => this.end());
  }
}
