import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { appAddress } from '../../core/app-address';
import { CONTEXTS, appWith } from '../../core/apps';
import type { OpenBox } from '../../core/open-box';
import { QuotaStatus, placeQuota } from '../../core/quota-status';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxFigures } from './box-figures';
import { fileSize } from './file-size';
import { VnFigure } from './vn-figure';
import { VnPlanWarnings } from './vn-plan-warnings';
import { VnVontrelSummaryWelcomeText } from './vn-vontrel-summary-welcome-text';

/** Says what a box is and whose, and how much of its plan is used. */
@Component({
  selector: 'vn-box-welcome',
  imports: [TranslatePipe, VnFigure, VnPlanWarnings, VnVontrelSummaryWelcomeText],
  templateUrl: './vn-box-welcome.html',
  styleUrl: './heading.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBoxWelcome {
  readonly box = input.required<OpenBox>();

  protected readonly figures = inject(BoxFigures);
  protected readonly contextsAddress = computed(() => appAddress(this.box().objid, appWith(CONTEXTS).uri));
  protected readonly fileSize = fileSize;
  /** Either plan stops what is new here: that of the Oxel, and that of its owner for everything together. */
  protected readonly quota = computed(() => {
    const { spaceStatus, spaceStatusGlobal, memberStatus, memberQuotaExceeded } = placeQuota(this.box());
    const space: QuotaStatus = spaceStatus === 'WITHIN_LIMIT' ? spaceStatusGlobal : spaceStatus;
    // Too many people elsewhere keep nobody from writing here.
    const members: QuotaStatus =
      memberStatus === 'WITHIN_LIMIT' && memberQuotaExceeded ? 'FULL' : memberStatus;
    return { space, members };
  });
}
