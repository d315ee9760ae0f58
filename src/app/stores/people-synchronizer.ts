import { Injectable, inject } from '@angular/core';
import { Observable, merge } from 'rxjs';

import type { Group } from '../../contract/groups';
import type { Member } from '../../contract/people';
import { Broadcaster } from '../core/broadcaster';
import { EventBus } from '../session/event-bus';

interface Events {
  groupAdded: Group;
  groupChanged: Pick<Group, 'id'> & Partial<Group>;
  groupDeleted: Pick<Group, 'id'>;
  /** Who belongs to which group has changed: what is told of one side concerns the other too. */
  membersChanged: undefined;
  /** Somebody was taken out of the open box. */
  personRemoved: Pick<Member, 'idu'>;
  /** Somebody was invited into the open box, or is not any more. */
  invitationsChanged: undefined;
}

/** Tells the lists of people and groups what a card or a dialog has changed. */
@Injectable({ providedIn: 'root' })
export class PeopleSynchronizer extends EventBus<Events> {
  /** Who belongs to the open box, or what they may do there, is not what it was. */
  readonly changes: Observable<unknown> = merge(
    this.on('groupAdded'),
    this.on('groupChanged'),
    this.on('groupDeleted'),
    this.on('membersChanged'),
    this.on('personRemoved'),
    inject(Broadcaster).on('PUSHER_INVITATION_EVENT'),
  );
}
