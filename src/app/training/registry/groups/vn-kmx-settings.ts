import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import type { KmxGroupSetting } from '../../../../contract/training';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnChoiceList } from '../../../ui/lists/vn-choice-list';
import { VnRichText } from '../../../ui/text/vn-rich-text';
import { VnLoading } from '../../../ui/vn-loading';
import { TrainingScope } from '../../training-scope';
import { OpenRegistry } from '../open-registry';
import { GroupTicks } from './group-ticks';
import { KmxSettingService } from './kmx-setting-service';

/** Which groups of the box take part. */
@Component({
  selector: 'vn-kmx-settings',
  imports: [TranslatePipe, VnChoiceList, VnLoading, VnRichText],
  template: `
    @if (header(); as header) {
      <vn-rich-text [markup]="header" />
    }
    @if (ticks.loading.answer()) {
      <vn-choice-list
        [list]="ticks.list"
        [chosen]="ticks.enabled()"
        [mayChoose]="mayEdit"
        [placeholder]="'TRAINING.SEARCH_GROUPS' | translate"
        (toggled)="ticks.toggle($event)"
      />
    } @else {
      <vn-loading [of]="ticks.loading" />
    }
  `,
  styleUrl: './vn-kmx-settings.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxSettings {
  private readonly kmxSettingService = inject(KmxSettingService);
  private readonly registry = inject(OpenRegistry);
  /** What is ticked here is sent for this box, wherever the user is by then. */
  private readonly box = inject(TrainingScope).context_id;

  protected readonly header = () => this.registry.tabs()?.tab2.page_header;
  protected readonly mayEdit = () => this.registry.mayEdit();
  protected readonly ticks = new GroupTicks<KmxGroupSetting>({
    all: () => this.kmxSettingService.getGroups(this.box),
    enabled: () => this.kmxSettingService.getKMXEnabledGroups(this.box),
    enable: ({ id }) => this.kmxSettingService.enableGroup(id, this.box),
    disable: ({ id }) => this.kmxSettingService.disableGroup(id, this.box),
  });
}
