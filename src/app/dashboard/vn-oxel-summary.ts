/*
 * Puts together the parts of the user's dashboard and supplies the date, the user and the choice
 * whether orders appear. Because `OxelFigures` is provided here, the parts in this view that
 * inject it share one instance, which lives and ends with the page.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { formatDay } from '../core/dates';
import { minutes } from '../core/minutes';
import { Auth } from '../session/auth';
import { TranslatePipe } from '../startup/translate-pipe';
import { Translations } from '../startup/translations';
import { VnInTopBar } from '../ui/vn-in-top-bar';
import { hasOrders } from './orders/has-orders';
import { VnVontrelSummaryOrders } from './orders/vn-vontrel-summary-orders';
import { VnNewInvitations } from './oxels/vn-new-invitations';
import { VnVontrelSummaryContent } from './oxels/vn-vontrel-summary-content';
import { VnVontrelSummaryPeople } from './people/vn-vontrel-summary-people';
import { OxelFigures } from './welcome/oxel-figures';
import { VnOxelWelcome } from './welcome/vn-oxel-welcome';

/** The user's own dashboard, which opens after signing in. It covers all Oxels of the user. */
@Component({
  selector: 'vn-oxel-summary',
  imports: [
    TranslatePipe,
    VnInTopBar,
    VnNewInvitations,
    VnOxelWelcome,
    VnVontrelSummaryContent,
    VnVontrelSummaryOrders,
    VnVontrelSummaryPeople,
  ],
  providers: [OxelFigures],
  templateUrl: './vn-oxel-summary.html',
  styleUrl: './vn-oxel-summary.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOxelSummary {
  private readonly lang = inject(Translations).lang;
  private readonly now = minutes();

  protected readonly user = inject(Auth).user;
  /**
   * Depends on both the time and the language, so a page left open moves on to the next day. While
   * the formatted text stays the same, a new time triggers no redraw through this signal.
   */
  protected readonly today = computed(() => formatDay(this.now(), this.lang()));
  protected readonly hasOrders = hasOrders();
}
