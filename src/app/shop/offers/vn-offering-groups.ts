import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnTick } from '../../ui/forms/vn-tick';
import { isIn } from '../../ui/lists/group-ticks';
import { VnLoading } from '../../ui/vn-loading';
import { OfferingGroups } from './offering-groups';

/**
 * Lists the groups of the Oxel, each with a switch for the right to create and edit courses and products. The projected
 * text explains the switches. The page has to provide `OfferingGroups`.
 */
@Component({
  selector: 'vn-offering-groups',
  imports: [TranslatePipe, VnLoading, VnTick],
  templateUrl: './vn-offering-groups.html',
  styleUrl: './vn-offering-groups.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOfferingGroups {
  protected readonly ticks = inject(OfferingGroups);
  protected readonly isIn = isIn;

  constructor() {
    this.ticks.load();
  }
}
