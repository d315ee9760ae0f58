import { Injectable, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { OpenPage } from '../../core/open-page';
import { Translations } from '../../startup/translations';
import { BoxRefresh } from '../../stores/box-refresh';
import { backgroundSending } from '../../ui/dialogs/background-sending';
import type { Choice } from '../../ui/lists/choice';
import { GroupTicks } from '../../ui/lists/group-ticks';
import { ServicesSrv } from './services-srv';

const ADMINISTRATORS = '0';

interface OfferingGroup extends Choice {
  /** Whether the group may always create courses and products, as administrators may. Its switch is then disabled. */
  readonly isFixed: boolean;
  /**
   * Id of the box for which the group's switch is saved, as sent by the service. If it sends none, the Oxel is used.
   */
  readonly placeId: number;
}

/**
 * The groups of the Oxel, and which of them may create courses and products there. If saving a change fails, the error
 * is shown below the group or, if the user has switched to another tab, in a toast.
 */
@Injectable()
export class OfferingGroups extends GroupTicks<OfferingGroup> {
  constructor() {
    const box = inject(BoxSyncService).value();
    const boxRefresh = inject(BoxRefresh);
    const openPage = inject(OpenPage);
    const servicesSrv = inject(ServicesSrv);
    const translations = inject(Translations);
    /**
     * Id of the Oxel, since a group may create courses and products in the whole Oxel, not only in a single context.
     */
    const placeId = Number(box?.realPlaceId || box?.objid);
    const tab = openPage.tab();

    const update = async ({ id, placeId }: OfferingGroup, isEnabled: boolean) => {
      await servicesSrv.updateProudctSetting(placeId, id, isEnabled);
      // Reload the open box with the user's rights in it: the user may be a member of this group.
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
      backgroundSending(() => translations.get('INSIDE_PAGE.APPS.GROUPS'), {
        isAway: () => openPage.tab() !== tab,
      }),
    );
  }
}
