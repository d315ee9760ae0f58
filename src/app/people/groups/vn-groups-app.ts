/*
 * Loads the groups of one box page by page and keeps them in step with changes made elsewhere.
 * Dialogs and cards don't touch this list: they broadcast on `PeopleSynchronizer`, and the
 * subscriptions in the constructor apply each event to `list`. Single cards are added, changed or
 * removed where possible, and the list is refreshed if the affected group is unknown or can't be
 * loaded.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { Group } from '../../../contract/groups';
import { GROUPS, appWith } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { keepChoiceInAddress } from '../../core/choice-in-address';
import { PagedList } from '../../core/paged-list';
import { keptSignal } from '../../session/kept-signal';
import { TranslatePipe } from '../../startup/translate-pipe';
import { GroupSrv } from '../../stores/group-srv';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import type { ListView } from '../../ui/search/vn-generic-search';
import { VnActiveGroups } from './vn-active-groups';
import { VnGroup } from './vn-group';

/** The groups of the open box. */
@Component({
  selector: 'vn-groups-app',
  imports: [TranslatePipe, VnActiveGroups, VnCardOf, VnGroup, VnListPage],
  templateUrl: './vn-groups-app.html',
  styleUrl: './vn-groups-app.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGroupsApp {
  private readonly groupSrv = inject(GroupSrv);

  /** The open box. This needn't be a signal, since opening another box replaces the page. */
  protected readonly box = inject(BoxSyncService).value()!;
  /**
   * A number, since `groupAdded` is compared with it by `===`, which would fail for a string.
   */
  protected readonly contextId = Number(this.box.objid);
  protected readonly app = appWith(GROUPS);
  protected readonly list = new PagedList<Group>(
    (query) => this.groupSrv.getGroupList(this.contextId, query),
    { order: 'datefirst', perPage: 10 },
  );
  protected readonly view = keptSignal<ListView>('groupsView', 'list');

  constructor() {
    const peopleSynchronizer = inject(PeopleSynchronizer);
    // Call this only while the constructor runs, because `takeUntilDestroyed()` without an
    // argument needs the injection context. The type parameter keeps the payload type of each
    // event.
    const follow = <Key extends 'groupAdded' | 'groupChanged' | 'groupDeleted' | 'membersChanged'>(
      key: Key,
    ) => peopleSynchronizer.on(key).pipe(takeUntilDestroyed());
    follow('groupChanged').subscribe((group) => this.list.change(group));
    follow('groupDeleted').subscribe(({ id }) => {
      this.list.remove(id);
      this.list.catchUp();
    });
    follow('membersChanged').subscribe(({ group }) => void this.showPeople(group));
    follow('groupAdded').subscribe(({ contextId, group }) => {
      // Groups can be created in other boxes too: with box 12 open, a group added to box 34 is
      // ignored.
      if (contextId === this.contextId) {
        this.list.add(group);
      }
    });
    keepChoiceInAddress(this.list);
  }

  /**
   * Shows who belongs to a group now. Its card stays where it is, while reloading the list would move a new group from the
   * top to the last page.
   */
  private async showPeople(id?: Group['id']): Promise<void> {
    // Without an id no request is sent. A failed request also yields `undefined`, so both cases
    // end in the refresh below.
    const group = id && (await this.groupSrv.getGroup(this.contextId, id).catch(() => undefined));
    if (group) {
      this.list.change(group);
    } else {
      await this.list.refresh();
    }
  }
}
