import { Signal, computed, inject, signal } from '@angular/core';

import type { Group } from '../../../contract/groups';
import { PagedList } from '../../core/paged-list';
import { Streamdatasynch } from '../../core/streamdatasynch';
import { BoxRefresh } from '../../stores/box-refresh';
import { GroupSrv } from '../../stores/group-srv';
import { GUESTS } from '../groups/categories';

/** Into which groups of a box people are invited. Guests need no place in a plan: they can be when it has none left. */
export class InvitedGroups {
  private readonly boxRefresh = inject(BoxRefresh);
  private readonly groupSrv = inject(GroupSrv);
  private readonly streamdatasynch = inject(Streamdatasynch);
  /** How many people the plan had no places for. Fewer may fit. */
  private readonly tooMany = signal(Infinity);

  readonly list = new PagedList<Group>((query) => this.groupSrv.getGroupList(this.objid, query), {
    order: 'asc',
    perPage: 30,
  });
  /** Also those that cannot be chosen any more. */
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

  /** The plan is fuller than this page has known: it had no places for so many. */
  async lackPlaces(count: number): Promise<void> {
    this.tooMany.set(count);
    await this.boxRefresh.refresh();
  }
}
