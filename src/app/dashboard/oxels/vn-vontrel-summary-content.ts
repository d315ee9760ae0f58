import { ChangeDetectionStrategy, Component, ElementRef, computed, inject, signal } from '@angular/core';

import type { OxelRow } from '../../../contract/boxes';
import { appAddress } from '../../core/app-address';
import { MY_OXELS, appWith } from '../../core/apps';
import { Broadcaster } from '../../core/broadcaster';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnBoxCard } from '../../ui/boxes/vn-box-card';
import { focusStays } from '../../ui/focus-beside';
import { isWide } from '../../ui/is-wide';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnSummaryRow } from '../vn-summary-row';
import { firstOxels } from './first-oxels';
import { VnNoOxel } from './vn-no-oxel';
import { VnVontrelSummaryContentDetail } from './vn-vontrel-summary-content-detail';

/**
 * Row with the first few of the user's Oxels. On a wide screen, a panel below shows the contexts of the selected Oxel.
 */
@Component({
  selector: 'vn-vontrel-summary-content',
  imports: [TranslatePipe, VnBoxCard, VnCardOf, VnNoOxel, VnSummaryRow, VnVontrelSummaryContentDetail],
  templateUrl: './vn-vontrel-summary-content.html',
  styleUrl: './vn-vontrel-summary-content.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryContent {
  private readonly broadcaster = inject(Broadcaster);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly app = appWith(MY_OXELS);
  protected readonly address = appAddress('', this.app.uri);
  protected readonly list = firstOxels();
  protected readonly isWide = isWide();

  private readonly chosenId = signal<number | undefined>(undefined);
  protected readonly isClosed = signal(false);
  /** The selected Oxel. By default the first one. */
  protected readonly chosen = computed((): OxelRow | undefined => {
    const oxels = this.list.items();
    return oxels.find(({ id }) => id === this.chosenId()) ?? oxels[0];
  });

  constructor() {
    // Keep the focus nearby when the first Oxel is added or the last one is deleted, since that replaces the whole
    // content.
    focusStays(this.list.isEmpty);
  }

  protected choose({ id }: OxelRow): void {
    this.chosenId.set(id);
    this.isClosed.set(false);
  }

  /** Closes the panel. The focus moves to the Oxel that opens it again. */
  protected close(): void {
    this.host.querySelector<HTMLElement>('[aria-pressed="true"]')?.focus({ preventScroll: true });
    this.isClosed.set(true);
  }

  protected create(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: MY_OXELS });
  }
}
