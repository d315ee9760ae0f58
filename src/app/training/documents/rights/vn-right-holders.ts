import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { mdiChevronDown } from '@mdi/js';

import type { KmxGroupSetting } from '../../../../contract/training';
import type { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import type { GroupTicks } from '../../../ui/lists/group-ticks';
import { VnChoiceList } from '../../../ui/lists/vn-choice-list';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';

/** Collapsible list of groups, to grant or withdraw one right. */
@Component({
  selector: 'vn-right-holders',
  imports: [TranslatePipe, VnChoiceList, VnIcon, VnLoading],
  templateUrl: './vn-right-holders.html',
  styleUrl: './vn-right-holders.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRightHolders {
  readonly heading = input.required<string>();
  readonly meaning = input.required<string>();
  readonly ticks = input.required<GroupTicks<KmxGroupSetting>>();
  readonly holders = input.required<readonly KmxGroupSetting[]>();
  /**
   * Loading state of `holders`, the groups that have the right. If this takes two requests, pass the state of the one
   * that is unfinished or has failed.
   */
  readonly loading = input.required<Loading<unknown>>();
  readonly mayChoose = input<(group: KmxGroupSetting) => boolean>(() => true);

  /** Whether `holders` can be shown. After a failure they may be outdated. */
  protected readonly isKnown = computed(() => !!this.loading().answer() && !this.loading().failure());
  protected readonly names = computed(() =>
    this.holders()
      .map(({ name }) => name)
      .join(', '),
  );
  protected readonly icon = mdiChevronDown;

  /**
   * Also retries the request for the groups in `ticks`, if it has failed. `vn-loading` only retries the request in
   * `loading`, which can be a different one.
   */
  protected retryOwn(): void {
    const { loading } = this.ticks();
    if (loading.failure()) {
      void loading.retry();
    }
  }
}
