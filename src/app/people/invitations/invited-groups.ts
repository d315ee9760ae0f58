import { Signal, computed, inject, signal } from '@angular/core';

import type { Group } from '../../../contract/groups';
import { PagedList } from '../../core/paged-list';
import { Streamdatasynch } from '../../core/streamdatasynch';
import { GroupSrv } from '../../stores/group-srv';
import { GUESTS } from '../groups/categories';

/**
 * The groups into which people can be invited. If the plan has no free places, only groups of guests are available,
 * since guests don't need a place.
 */
export class InvitedGroups {
  private readonly groupSrv = inject(GroupSrv);
  private readonly streamdatasynch = inject(Streamdatasynch);
  /**
   * Size of the last invitation that the service has refused because the plan had too few places, `Infinity` if there
   * was none. An invitation for fewer people may still be accepted.
   */
  private readonly tooMany = signal(Infinity);

  readonly list = new PagedList<Group>((query) => this.groupSrv.getGroupList(this.objid, query), {
    order: 'asc',
    perPage: 30,
  });
  /** The groups that the user has selected, even if they are not available at the moment. */
  readonly wanted = signal<readonly Group[]>([]);
  readonly isForGuests = computed(
    () => this.streamdatasynch.placeQuota()?.memberQuotaExceeded || this.people().length >= this.tooMany(),
  );
  readonly mayChoose = ({ category }: Group) => !this.isForGuests() || category === GUESTS;
  readonly chosen = computed(() => this.wanted().filter(this.mayChoose));
  readonly dropped = computed(() =>
    this.wanted()
      .filter((group) => !this.mayChoose(group))
      .map(({ name }) => name)
      .join(', '),
  );

  constructor(
    private readonly objid: number,
    private readonly people: Signal<readonly unknown[]>,
  ) {
    void this.list.restart();
  }

  toggle(group: Group): void {
    this.wanted.update((groups) => {
      const others = groups.filter(({ id }) => id !== group.id);
      return others.length < groups.length ? others : [...groups, group];
    });
  }

  /**
   * Restricts invitations of `count` or more people to groups of guests. Called after the service has refused `count`
   * people because the plan has too few places.
   */
  lackPlaces(count: number): void {
    this.tooMany.set(count);
  }
}
