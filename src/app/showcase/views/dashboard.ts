/*
 * Lists views of the first pages, of which only the action card gets inputs. Its function runs in
 * an injection context, so it can ask SummaryInfoService for the cards and take the last one.
 */
import { inject } from '@angular/core';

import { SummaryInfoService } from '../../unused/actions/summary-info-service';
import { ShownGroup, view } from '../shown';

/**
 * A name needn't match its class: vn-vontrel-summary-cluster-switch loads VnTenantSwitch.
 */
export const dashboard: ShownGroup = {
  heading: 'First pages',
  views: [
    view('vn-vontrel-summary-info', () =>
      import('../../unused/actions/vn-vontrel-summary-info').then((m) => m.VnVontrelSummaryInfo),
    ),
    view(
      'vn-action-card',
      () => import('../../unused/actions/vn-action-card').then((m) => m.VnActionCard),
      () => ({ config: inject(SummaryInfoService).getActionCards().at(-1) }),
    ),
    view('vn-vontrel-summary-cluster-switch', () =>
      import('../../dashboard/welcome/vn-tenant-switch').then((m) => m.VnTenantSwitch),
    ),
    view('vn-vontrel-place-summary-info', () =>
      import('../../unused/actions/vn-vontrel-place-summary-info').then((m) => m.VnVontrelPlaceSummaryInfo),
    ),
  ],
};
