import { Injectable, inject } from '@angular/core';

import type { Message } from '../../contract/records';
import { BoxScope } from '../core/box-scope';
import { ListStore } from './list-store';

/** The messages of the open box, newest first. */
@Injectable({ providedIn: 'root' })
export class MsgSynchronizer extends ListStore<Message> {
  constructor() {
    super(inject(BoxScope), 'content', 'message_seen');
  }
}
