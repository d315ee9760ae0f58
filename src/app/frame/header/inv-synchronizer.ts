/*
 * Keeps one list of received invitations for the whole client. The behavior comes from ListStore,
 * which gets the session scope and five field names.
 */
import { Injectable, inject } from '@angular/core';

import type { ReceivedInvitation } from '../../../contract/invitations';
import { ListStore } from '../../core/list-store';
import { SessionScope } from '../../session/session-scope';

/** Invitations that the user has not answered yet. */
@Injectable({ providedIn: 'root' })
export class InvSynchronizer extends ListStore<ReceivedInvitation> {
  constructor() {
    super(inject(SessionScope), 'from_name', 'from_img', 'group_name', 'place_name', 'place_img');
  }
}
