import { ChangeDetectionStrategy, Component, ElementRef, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { OxelRow } from '../../../contract/boxes';
import { appAddress } from '../../core/app-address';
import { MY_OXELS, appWith } from '../../core/apps';
import { Broadcaster } from '../../core/broadcaster';
import { sameId } from '../../core/ids';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxesService, FIRST_BOXES } from '../../stores/boxes-service';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { VnBoxCard } from '../../ui/boxes/vn-box-card';
import { focusStays } from '../../ui/focus-beside';
import { isWide } from '../../ui/is-wide';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnSummaryRow } from '../vn-summary-row';
import { VnNoOxel } from './vn-no-oxel';
import { VnVontrelSummaryContentDetail } from './vn-vontrel-summary-content-detail';

/** The first of the user's Oxels, and where there is room, what is in one of them. */
@Component({
  selector: 'vn-vontrel-summary-content',
  imports: [TranslatePipe, VnBoxCard, VnCardOf, VnNoOxel, VnSummaryRow, VnVontrelSummaryContentDetail],
  templateUrl: './vn-vontrel-summary-content.html',
  styleUrl: './vn-vontrel-summary-content.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryContent {
  private readonly boxesService = inject(BoxesService);
  private readonly broadcaster = inject(Broadcaster);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly app = appWith(MY_OXELS);
  protected readonly address = appAddress('', this.app.uri);
  protected readonly list = new PagedList<OxelRow>(() => this.boxesService.getFirstPlaces(), {
    perPage: FIRST_BOXES,
    isPreview: true,
  });
  protected readonly isWide = isWide();

  private readonly chosenId = signal<number | undefined>(undefined);
  protected readonly isClosed = signal(false);
  /** The first one, until the user chooses another. */
  protected readonly chosen = computed((): OxelRow | undefined => {
    const oxels = this.list.items();
    return oxels.find(({ id }) => sameId(id, this.chosenId())) ?? oxels[0];
  });

  constructor() {
    // With the first Oxel, and with the last, all that is shown here changes.
    focusStays(this.list.isEmpty);
    const boxesSynchronizer = inject(BoxesSynchronizer);
    boxesSynchronizer.keepInStep(this.list);
    boxesSynchronizer
      .on('placeAdded')
      .pipe(takeUntilDestroyed())
      .subscribe((oxel) => {
        this.list.add(oxel);
        if (this.list.loading.underWay()) {
          // That answer may not know of it yet.
          void this.list.refresh();
        }
      });
    // Another one comes into the row.
    boxesSynchronizer
      .on('boxDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.list.refresh());
    void this.list.restart();
  }

  protected choose({ id }: OxelRow): void {
    this.chosenId.set(id);
    this.isClosed.set(false);
  }

  /** The keyboard goes on where the contexts can be brought back. */
  protected close(): void {
    this.host.querySelector<HTMLElement>('[aria-pressed="true"]')?.focus({ preventScroll: true });
    this.isClosed.set(true);
  }

  protected create(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: MY_OXELS });
  }
}
