import { Injectable, inject } from '@angular/core';

import type { KmxGroupSetting } from '../../../../contract/training';
import { GroupTicks } from '../../../ui/lists/group-ticks';
import { KmxSettingService } from '../../groups/kmx-setting-service';
import { OpenTrainingIds } from '../../open-training-ids';

/**
 * The groups that take part in the training apps of a box. This list lives as long as the page, so that pending changes
 * are saved while the user looks at another tab.
 */
@Injectable()
export class RegistryGroups extends GroupTicks<KmxGroupSetting> {
  constructor() {
    const kmxSettingService = inject(KmxSettingService);
    // Keep the id of the box, since the user may open another one before a change is sent.
    const { context_id } = inject(OpenTrainingIds);
    super({
      groups: () =>
        Promise.all([
          kmxSettingService.getGroups(context_id),
          kmxSettingService.getKMXEnabledGroups(context_id),
        ]),
      enable: ({ id }) => kmxSettingService.enableGroup(id, context_id),
      disable: ({ id }) => kmxSettingService.disableGroup(id, context_id),
    });
  }
}
