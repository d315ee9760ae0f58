/*
 * Starts loading the Oxel count and the organizations as soon as it is created, and follows the
 * plan's quota for as long as it exists. Adding an Oxel or deleting a box repeats the count.
 */
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';

import { Loading } from '../../core/loading';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { SummaryService } from '../summary-service';
import { myOrganizations } from './my-organizations';
import { PlcSynchronizer } from './plc-synchronizer';

/** Figures on the user's own dashboard. Each is requested once, and shared by all cards. */
@Injectable()
export class OxelFigures {
  private readonly summaryService = inject(SummaryService);

  readonly oxels = new Loading<number>();
  readonly organizations = myOrganizations();

  constructor() {
    this.countOxels();
    // Must run during construction, because `follow` injects the `DestroyRef` that later ends the
    // following.
    inject(PlcSynchronizer).follow();
    const boxesSynchronizer = inject(BoxesSynchronizer);
    // Asks for the count again instead of adding or subtracting 1.
    merge(boxesSynchronizer.on('placeAdded'), boxesSynchronizer.on('boxDeleted'))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.countOxels());
  }

  private countOxels(): void {
    void this.oxels.ask(() => this.summaryService.getPlaceCount());
  }
}
