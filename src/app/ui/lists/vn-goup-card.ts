import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiArrowUp } from '@mdi/js';

import { appAddress } from '../../core/app-address';
import { BoxSyncService } from '../../core/box-sync-service';
import { addressOf } from '../../session/states';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';

/**
 * Link to the same app one level up or, from an Oxel, to the user's dashboard. A drawing shows the level of the open
 * box.
 */
@Component({
  selector: 'vn-goup-card',
  imports: [RouterLink, TranslatePipe, VnIcon],
  templateUrl: './vn-goup-card.html',
  styleUrl: './vn-goup-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGoupCard {
  private readonly box = inject(BoxSyncService).value;

  /** Name of the app in URLs. */
  readonly app = input.required<string>();

  protected readonly up = mdiArrowUp;
  protected readonly level = computed(() => {
    const { parentid, realPlaceId } = this.box() ?? {};
    return parentid ? (parentid === realPlaceId ? 'context' : 'sub-context') : 'oxel';
  });
  protected readonly address = computed(() => {
    const parent = this.box()?.parentid;
    return parent ? appAddress(parent, this.app()) : addressOf('vontrelApp', {});
  });
}
