import { Injectable, inject } from '@angular/core';

import type { KmxGroupSetting } from '../../../../contract/training';
import { GroupTicks } from '../../../ui/lists/group-ticks';
import { TrainingScope } from '../../training-scope';
import { KmxSettingService } from '../../groups/kmx-setting-service';

/** Those of the open box, whatever tab is looked at while ticks are on their way. */
@Injectable()
export class RegistryGroups extends GroupTicks<KmxGroupSetting> {
  constructor() {
    const kmxSettingService = inject(KmxSettingService);
    // What is ticked here is sent for this box, wherever the user is by then.
    const { context_id } = inject(TrainingScope);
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
