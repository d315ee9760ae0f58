import { computed, inject } from '@angular/core';

import type { KmxGroupSetting } from '../../../../contract/training';
import { GroupTicks, isIn } from '../../../ui/lists/group-ticks';
import { KeltoAclSetting, KmxSettingService } from '../../groups/kmx-setting-service';
import type { Scope } from '../../training-scope';

/** Which groups may see the documents of one category, and which may change them. */
export class CategoryRights {
  private readonly kmxSettingService = inject(KmxSettingService);

  readonly view: GroupTicks<KmxGroupSetting>;
  readonly modify: GroupTicks<KmxGroupSetting>;
  /**
   * Groups that can see the documents. This includes all groups that may change them, even if `view` lacks some of
   * these.
   */
  readonly viewing = computed(() => {
    const [view, modify] = [this.view.enabled(), this.modify.enabled()];
    return [...modify.filter((group) => !isIn(view, group)), ...view];
  });
  /**
   * Loading state of `viewing`, which needs two requests: the state of the request that is still loading or has failed,
   * if any.
   */
  readonly viewingLoading = computed(
    () =>
      [this.modify, this.view].map(({ loading }) => loading).find((one) => !one.answer() || one.failure()) ??
      this.view.loading,
  );

  constructor(
    private readonly scope: Scope,
    private readonly category: number,
  ) {
    this.view = this.ticks('VIEW');
    // Reload `view` after each change of `modify`: the service also grants the right to see documents to every group
    // that may change them.
    this.modify = this.ticks('MODIFY', () => this.view.load());
  }

  load(): void {
    this.view.load();
    this.modify.load();
  }

  readonly mayTakeSight = (group: KmxGroupSetting): boolean => !isIn(this.modify.enabled(), group);

  private ticks(acl_type: KeltoAclSetting['acl_type'], changed?: () => void): GroupTicks<KmxGroupSetting> {
    const { category: doc_category_id, kmxSettingService } = this;
    const { context_id, app_uid } = this.scope;
    const rightOf = ({ id: group_id }: KmxGroupSetting): KeltoAclSetting => ({
      context_id,
      group_id,
      doc_category_id,
      app_uid,
      acl_type,
    });
    return new GroupTicks({
      groups: () =>
        Promise.all([
          kmxSettingService.getGroups(context_id),
          kmxSettingService.getKMXEnabledGroupsKELTO({ context_id, doc_category_id, app_uid, acl_type }),
        ]),
      enable: (group) => kmxSettingService.enableGroupKELTO(rightOf(group)).then(changed),
      disable: (group) => kmxSettingService.disableGroupKELTO(rightOf(group)).then(changed),
    });
  }
}
