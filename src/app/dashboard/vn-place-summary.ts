import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { BoxSyncService } from '../core/box-sync-service';
import { QuotaStatus, placeQuota } from '../core/quota-status';
import { TranslatePipe } from '../startup/translate-pipe';
import { isWide } from '../ui/is-wide';
import { VnAvatar } from '../ui/vn-avatar';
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
    const { spaceStatus, spaceStatusGlobal, memberStatus, memberStatusGlobal } = placeQuota(this.box());
    const reached = (own: QuotaStatus, global: QuotaStatus) => (own === 'WITHIN_LIMIT' ? global : own);
    return {
      space: reached(spaceStatus, spaceStatusGlobal),
      members: reached(memberStatus, memberStatusGlobal),
    };
  });
  protected readonly hasOrders = hasOrders();
  protected readonly isWide = isWide();
}
