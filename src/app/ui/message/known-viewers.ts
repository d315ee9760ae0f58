import { Injectable, inject } from '@angular/core';

import type { SeenByRecord } from '../../../contract/messages';
import { BoxScope } from '../../core/box-scope';

/** The last known viewers of each message, for cards that are scrolled back into view. */
@Injectable({ providedIn: 'root' })
export class KnownViewers extends Map<string, SeenByRecord> {
  constructor() {
    super();
    inject(BoxScope).join(() => this.clear());
  }
}
