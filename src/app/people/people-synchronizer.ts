import { Injectable } from '@angular/core';

import type { Group } from '../../contract/groups';
import type { Member } from '../../contract/people';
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
export class PeopleSynchronizer extends EventBus<Events> {}
