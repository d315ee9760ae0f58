import { Injectable, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { OpenPage } from '../../core/open-page';
import { Translations } from '../../startup/translations';
import { BoxRefresh } from '../../stores/box-refresh';
import { lastingSending } from '../../ui/dialogs/lasting-sending';
import type { Choice } from '../../ui/lists/choice';
import { GroupTicks } from '../../ui/lists/group-ticks';
import { ServicesSrv } from './services-srv';

const ADMINISTRATORS = '0';

interface OfferingGroup extends Choice {
  /** Administrators always may. */
  readonly isFixed: boolean;
  /** Where the right of this group applies. */
  readonly placeId: number;
}

/** Those of the open box that may offer something, whatever tab is looked at while ticks are on their way. */
@Injectable()
export class OfferingGroups extends GroupTicks<OfferingGroup> {
  constructor() {
    const box = inject(BoxSyncService).value();
    const boxRefresh = inject(BoxRefresh);
    const openPage = inject(OpenPage);
    const servicesSrv = inject(ServicesSrv);
    const translations = inject(Translations);
    /** Rights are those of the whole Oxel. */
    const placeId = Number(box?.realPlaceId || box?.objid);
    const tab = openPage.tab();

    const update = async ({ id, placeId }: OfferingGroup, isEnabled: boolean) => {
      await servicesSrv.updateProudctSetting(placeId, id, isEnabled);
      // The user may belong to that group.
      void boxRefresh.refresh();
    };
    super(
      {
        groups: async () => {
          const settings = await servicesSrv.getProudctSetting(placeId);
          const groups = settings.map(({ groupId: id, groupName: name, category, isEnabled, ...setting }) => {
            const isFixed = String(category) === ADMINISTRATORS;
            const isOn = isFixed || isEnabled === '1';
            return { id, name, isFixed, isEnabled: isOn, placeId: setting.placeId ?? placeId };
          });
          return [groups, groups.filter(({ isEnabled }) => isEnabled)];
        },
        enable: (group) => update(group, true),
        disable: (group) => update(group, false),
      },
      lastingSending(
        () => translations.get('INSIDE_PAGE.APPS.GROUPS'),
        () => openPage.tab() !== tab,
      ),
    );
  }
}
