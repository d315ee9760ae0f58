import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';

import type { Organization } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import { OrganizationSrv } from '../../session/organization-srv';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { PlcSynchronizer } from '../../stores/plc-synchronizer';
import { SummaryService } from '../summary-service';

/** The figures of the user's own dashboard: each is asked for once, and every card reads it here. */
@Injectable()
export class OxelFigures {
  private readonly organizationSrv = inject(OrganizationSrv);
  private readonly summaryService = inject(SummaryService);

  readonly oxels = new Loading<number>();
  readonly organizations = new Loading<readonly Organization[]>();

  constructor() {
    this.countOxels();
    void this.organizations.ask(async () =>
      Object.values(await this.organizationSrv.requestMyOrganizations()),
    );
    inject(PlcSynchronizer).follow();
    const boxesSynchronizer = inject(BoxesSynchronizer);
    merge(boxesSynchronizer.on('placeAdded'), boxesSynchronizer.on('boxDeleted'))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.countOxels());
  }

  private countOxels(): void {
    void this.oxels.ask(() => this.summaryService.getPlaceCount());
  }
}
