/*
 * Builds two tick lists of groups for a single category, one for each right, which load and save
 * through the same service. The category and the ids are fixed when the object is created, so
 * later requests still go to that category. Creation needs an injection context, because a field
 * calls `inject`.
 */
import { inject } from '@angular/core';

import type { KmxGroupSetting } from '../../../../contract/training';
import { GroupTicks } from '../../../ui/lists/group-ticks';
import { KeltoAclSetting, KmxSettingService } from '../../groups/kmx-setting-service';
import type { TrainingIds } from '../../open-training-ids';

/** Which groups may see the documents of one category, and which may change them. */
export class CategoryRights {
  private readonly kmxSettingService = inject(KmxSettingService);

  readonly view: GroupTicks<KmxGroupSetting>;
  readonly modify: GroupTicks<KmxGroupSetting>;

  constructor(
    private readonly appIds: TrainingIds,
    private readonly category: number,
  ) {
    this.view = this.ticks('VIEW');
    // The service may grant both rights together, so look again who has the right to see the documents.
    this.modify = this.ticks('MODIFY', () => this.view.load());
  }

  load(): void {
    this.view.load();
    this.modify.load();
  }

  private ticks(acl_type: KeltoAclSetting['acl_type'], granted?: () => void): GroupTicks<KmxGroupSetting> {
    const { category: doc_category_id, kmxSettingService } = this;
    const { context_id, app_uid } = this.appIds;
    const rightOf = ({ id: group_id }: KmxGroupSetting): KeltoAclSetting => ({
      context_id,
      group_id,
      doc_category_id,
      app_uid,
      acl_type,
    });
    return new GroupTicks({
      // The order of the pair matters: first the groups to choose from, then those that have this
      // right. Both requests run at once, and if either fails, the whole load fails.
      groups: () =>
        Promise.all([
          kmxSettingService.getGroups(context_id),
          kmxSettingService.getKMXEnabledGroupsKELTO({ context_id, doc_category_id, app_uid, acl_type }),
        ]),
      // `granted` runs only after the request has succeeded. For `VIEW` it is undefined, and
      // `then` passes the result on.
      enable: (group) => kmxSettingService.enableGroupKELTO(rightOf(group)).then(granted),
      disable: (group) => kmxSettingService.disableGroupKELTO(rightOf(group)),
    });
  }
}
