import { Injectable, inject } from '@angular/core';

import type { SeenByRecord } from '../../../contract/messages';
import { BoxScope } from '../../core/box-scope';

/** Who has seen each message, as it was told last: for cards that come back into sight. */
@Injectable({ providedIn: 'root' })
export class KnownViewers extends Map<string, SeenByRecord> {
  constructor() {
    super();
    inject(BoxScope).join(() => this.clear());
  }
}
