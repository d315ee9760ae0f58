import { computed, inject, signal } from '@angular/core';

import type { Group } from '../../../contract/groups';
import { PagedList } from '../../core/paged-list';
import { Streamdatasynch } from '../../core/streamdatasynch';
import { GroupSrv } from '../../stores/group-srv';
import { GUESTS } from '../groups/categories';

/** The groups into which people can be invited: only those of guests while the plan has no free places for members. */
export class InvitedGroups {
  private readonly groupSrv = inject(GroupSrv);
  private readonly streamdatasynch = inject(Streamdatasynch);

  readonly list = new PagedList<Group>((query) => this.groupSrv.getGroupList(this.objid, query), {
    order: 'asc',
    perPage: 30,
  });
  /** The groups that the user has selected, even if they are not available at the moment. */
  readonly wanted = signal<readonly Group[]>([]);
  /** Follows the open box, which is loaded again after each refused invitation. */
  readonly isForGuests = computed(() => this.streamdatasynch.placeQuota()?.memberQuotaExceeded);
  readonly mayChoose = ({ category }: Group) => !this.isForGuests() || category === GUESTS;
  readonly chosen = computed(() => this.wanted().filter(this.mayChoose));
  readonly dropped = computed(() =>
    this.wanted()
      .filter((group) => !this.mayChoose(group))
      .map(({ name }) => name)
      .join(', '),
  );

  constructor(private readonly objid: number) {
    void this.list.restart();
  }

  toggle(group: Group): void {
    this.wanted.update((groups) => {
      const others = groups.filter(({ id }) => id !== group.id);
      return others.length < groups.length ? others : [...groups, group];
    });
  }
}
