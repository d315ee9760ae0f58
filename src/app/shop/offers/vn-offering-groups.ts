import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnTick } from '../../ui/forms/vn-tick';
import { isIn } from '../../ui/lists/group-ticks';
import { VnLoading } from '../../ui/vn-loading';
import { OfferingGroups } from './offering-groups';

/**
 * Which groups may create and edit what is offered here, with a switch for each. What stands inside is said to whoever may
 * turn them. The page provides `OfferingGroups`.
 */
@Component({
  selector: 'vn-offering-groups',
  imports: [TranslatePipe, VnLoading, VnTick],
  templateUrl: './vn-offering-groups.html',
  styleUrl: './vn-offering-groups.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOfferingGroups {
  private readonly box = inject(BoxSyncService).value;

  protected readonly mayEdit = computed(() => this.box()?.edit === '1');
  protected readonly ticks = inject(OfferingGroups);
  protected readonly isIn = isIn;

  constructor() {
    this.ticks.load();
  }
}
