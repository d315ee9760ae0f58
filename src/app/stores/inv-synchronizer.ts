import { Injectable, inject } from '@angular/core';

import type { ReceivedInvitation } from '../../contract/records';
import { SessionScope } from '../session/session-scope';
import { ListStore } from './list-store';

/** Invitations that the user has not answered yet. */
@Injectable({ providedIn: 'root' })
export class InvSynchronizer extends ListStore<ReceivedInvitation> {
  constructor() {
    super(inject(SessionScope), 'from_name', 'from_img', 'group_name', 'place_name', 'place_img');
  }
}
