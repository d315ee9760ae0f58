import { Injectable, inject } from '@angular/core';
import { Observable, merge } from 'rxjs';

import type { Group } from '../../contract/groups';
import type { Member } from '../../contract/people';
import { Broadcaster } from '../core/broadcaster';
import { EventBus } from '../session/event-bus';

interface Events {
  /** A group was created in the box `contextId`, which may not be open any more when the service responds. */
  groupAdded: { contextId: number; group: Group };
  groupChanged: Pick<Group, 'id'> & Partial<Group>;
  groupDeleted: Pick<Group, 'id'>;
  /**
   * People were added to or removed from `group`, or a person from several groups. Concerns lists of groups and lists of
   * people.
   */
  membersChanged: { group?: Group['id'] };
  /** A person was removed from the open box. */
  personRemoved: Pick<Member, 'idu'>;
  /** An invitation to the open box was sent or withdrawn. */
  invitationsChanged: undefined;
}

/** Events that keep lists of people and groups up to date after a change in a card or a dialog. */
@Injectable({ providedIn: 'root' })
export class PeopleSynchronizer extends EventBus<Events> {
  /** Emits when the members of the open box or their rights may have changed. */
  readonly changes: Observable<unknown> = merge(
    this.on('groupAdded'),
    this.on('groupChanged'),
    this.on('groupDeleted'),
    this.on('membersChanged'),
    this.on('personRemoved'),
    inject(Broadcaster).on('PUSHER_INVITATION_EVENT'),
  );
}
