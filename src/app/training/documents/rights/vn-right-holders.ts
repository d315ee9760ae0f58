import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { mdiChevronDown } from '@mdi/js';

import type { KmxGroupSetting } from '../../../../contract/training';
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
  /** Whether the groups that have the right can be shown. After a failure they may be outdated. */
  protected readonly isKnown = computed(() => {
    const { answer, failure } = this.ticks().loading;
    return !!answer() && !failure();
  });
  protected readonly names = computed(() =>
    this.ticks()
      .enabled()
      .map(({ name }) => name)
      .join(', '),
  );
  protected readonly icon = mdiChevronDown;
}
