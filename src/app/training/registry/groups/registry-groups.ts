import { Injectable, inject } from '@angular/core';

import type { KmxGroupSetting } from '../../../../contract/training';
import { TrainingScope } from '../../training-scope';
import { GroupTicks } from '../../groups/group-ticks';
import { KmxSettingService } from '../../groups/kmx-setting-service';

/** Those of the open box, whatever tab is looked at while ticks are on their way. */
@Injectable()
export class RegistryGroups extends GroupTicks<KmxGroupSetting> {
  constructor() {
    const kmxSettingService = inject(KmxSettingService);
    // What is ticked here is sent for this box, wherever the user is by then.
    const { context_id } = inject(TrainingScope);
    super({
      all: () => kmxSettingService.getGroups(context_id),
      enabled: () => kmxSettingService.getKMXEnabledGroups(context_id),
      enable: ({ id }) => kmxSettingService.enableGroup(id, context_id),
      disable: ({ id }) => kmxSettingService.disableGroup(id, context_id),
    });
  }
}
