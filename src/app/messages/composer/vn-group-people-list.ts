import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { mdiClose, mdiPlus } from '@mdi/js';

import type { Group } from '../../../contract/groups';
import { Streamdatasynch } from '../../core/streamdatasynch';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDrawer } from '../../ui/dialogs/vn-drawer';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnAllPeople } from '../../ui/vn-all-people';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { Recipients } from './recipients';

/** Drawer for choosing the groups that receive the message. It lists the people in them. */
@Component({
  selector: 'vn-group-people-list',
  imports: [CapitalPipe, TranslatePipe, VnAllPeople, VnDrawer, VnIcon, VnLoading],
  templateUrl: './vn-group-people-list.html',
  styleUrl: './vn-group-people-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGroupPeopleList {
  private readonly placeQuota = inject(Streamdatasynch).placeQuota;
  protected readonly recipients = inject(Recipients);

  readonly closeSidebar = output();

  /**
   * Whether the plan of the open Oxel, or that of its owner, has no member slots left. If so, the buttons that select
   * many groups at once are disabled.
   */
  protected readonly isQuotaReached = computed(() => this.placeQuota()?.memberQuotaExceeded ?? false);
  protected readonly icons = { add: mdiPlus, remove: mdiClose };

  constructor() {
    this.recipients.refresh();
  }

  protected selectAllGroups(): void {
    this.choose(() => true);
  }

  protected selectOnlyMine(): void {
    this.choose((group) => group.in > 0);
  }

  private choose(isWanted: (group: Group) => boolean): void {
    const offered = this.recipients.offered.answer() ?? [];
    this.recipients.choose(offered.filter(isWanted).map(({ id }) => id));
  }
}
