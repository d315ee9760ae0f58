import { Injectable, inject, signal } from '@angular/core';

import type { SeenByRecord } from '../../../contract/messages';
import { BoxScope } from '../../core/box-scope';

/** The last known viewers of each message. All cards of a message show the same, also after scrolling back to it. */
@Injectable({ providedIn: 'root' })
export class KnownViewers {
  private readonly records = signal<ReadonlyMap<string, SeenByRecord>>(new Map());

  constructor() {
    inject(BoxScope).join(() => this.records.set(new Map()));
  }

  get(messageId: string): SeenByRecord | undefined {
    return this.records().get(messageId);
  }

  set(messageId: string, seenBy: SeenByRecord): void {
    this.records.update((records) => new Map(records).set(messageId, seenBy));
  }
}
