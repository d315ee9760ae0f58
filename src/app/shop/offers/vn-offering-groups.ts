import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { Translations } from '../../startup/translations';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxRefresh } from '../../stores/box-refresh';
import { lastingSending } from '../../ui/dialogs/lasting-sending';
import { VnTick } from '../../ui/forms/vn-tick';
import type { Choice } from '../../ui/lists/choice';
import { GroupTicks, isIn } from '../../ui/lists/group-ticks';
import { VnLoading } from '../../ui/vn-loading';
import { ServicesSrv } from './services-srv';

const ADMINISTRATORS = '0';

interface OfferingGroup extends Choice {
  /** Administrators always may. */
  readonly isFixed: boolean;
}

/** Which groups may create and edit what is offered here, with a switch for each. */
@Component({
  selector: 'vn-offering-groups',
  imports: [TranslatePipe, VnLoading, VnTick],
  templateUrl: './vn-offering-groups.html',
  styleUrl: './vn-offering-groups.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOfferingGroups {
  private readonly box = inject(BoxSyncService).value;
  private readonly boxRefresh = inject(BoxRefresh);
  private readonly servicesSrv = inject(ServicesSrv);
  private readonly translations = inject(Translations);
  /** Rights are those of the whole Oxel. */
  private readonly placeId = Number(this.box()?.realPlaceId || this.box()?.objid);

  protected readonly mayEdit = computed(() => this.box()?.edit === '1');
  protected readonly ticks = new GroupTicks<OfferingGroup>(
    {
      groups: () => this.getGroups(),
      enable: ({ id }) => this.update(id, true),
      disable: ({ id }) => this.update(id, false),
    },
    lastingSending(() => this.translations.get('INSIDE_PAGE.APPS.GROUPS')),
  );

  constructor() {
    this.ticks.load();
  }

  protected isOn(group: OfferingGroup): boolean {
    return isIn(this.ticks.enabled(), group);
  }

  private async getGroups(): Promise<[OfferingGroup[], OfferingGroup[]]> {
    const settings = await this.servicesSrv.getProudctSetting(this.placeId);
    const groups = settings.map(({ groupId, groupName, category, isEnabled }) => {
      const isFixed = category === ADMINISTRATORS;
      return { id: groupId, name: groupName, isFixed, isEnabled: isFixed || isEnabled === '1' };
    });
    return [groups, groups.filter(({ isEnabled }) => isEnabled)];
  }

  private async update(groupId: number, isEnabled: boolean): Promise<void> {
    await this.servicesSrv.updateProudctSetting(this.placeId, groupId, isEnabled);
    // The user may belong to that group.
    void this.boxRefresh.refresh();
  }
}
