import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { BoxSyncService } from '../core/box-sync-service';
import { QuotaStatus, placeQuota } from '../core/quota-status';
import { TranslatePipe } from '../startup/translate-pipe';
import { isWide } from '../ui/is-wide';
import { VnAvatar } from '../ui/vn-avatar';
import { VnNoWriting } from '../ui/vn-no-writing';
import { VnVontrelPlaceSummaryApps } from './apps/vn-vontrel-place-summary-apps';
import { VnVontrelPlaceSummaryContextList } from './contexts/vn-vontrel-place-summary-context-list';
import { VnWriteToGroups } from './contexts/vn-write-to-groups';
import { VnLatest } from './latest/vn-latest';
import { hasOrders } from './orders/has-orders';
import { VnVontrelSummaryOrders } from './orders/vn-vontrel-summary-orders';
import { VnVontrelSummaryPeople } from './people/vn-vontrel-summary-people';
import { BoxFigures } from './welcome/box-figures';
import { VnBoxWelcome } from './welcome/vn-box-welcome';
import { VnPlanWarnings } from './welcome/vn-plan-warnings';

/** The dashboard of an Oxel or a context: its description, figures and latest content. */
@Component({
  selector: 'vn-place-summary',
  imports: [
    TranslatePipe,
    VnAvatar,
    VnBoxWelcome,
    VnLatest,
    VnNoWriting,
    VnPlanWarnings,
    VnVontrelPlaceSummaryApps,
    VnVontrelPlaceSummaryContextList,
    VnVontrelSummaryOrders,
    VnVontrelSummaryPeople,
    VnWriteToGroups,
  ],
  providers: [BoxFigures],
  templateUrl: './vn-place-summary.html',
  styleUrl: './vn-place-summary.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlaceSummary {
  private readonly openBox = inject(BoxSyncService).value;
  /** The box that this page was opened for, as a fallback when no box is open any more. */
  private readonly first = this.openBox()!;

  protected readonly box = computed(() => this.openBox() ?? this.first);
  /** How full the two plans are that limit this box: that of the Oxel, and that of its owner for all Oxels together. */
  protected readonly quota = computed(() => {
    const { spaceStatus, spaceStatusGlobal, memberStatus, memberQuotaExceeded } = placeQuota(this.box());
    const space: QuotaStatus = spaceStatus === 'WITHIN_LIMIT' ? spaceStatusGlobal : spaceStatus;
    // If only the owner's plan has no member slots left, show the warning for `FULL`: users can still write here, but
    // can invite only guests.
    const members: QuotaStatus =
      memberStatus === 'WITHIN_LIMIT' && memberQuotaExceeded ? 'FULL' : memberStatus;
    return { space, members };
  });
  protected readonly hasOrders = hasOrders();
  protected readonly isWide = isWide();
}
