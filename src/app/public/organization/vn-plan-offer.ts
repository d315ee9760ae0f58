/*
 * Presents one plan whose selection is owned by the parent: `plan` and `chosen` come in, `choose`
 * goes out as a request, and nothing here changes `chosen` itself.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { check } from '../../ui/icons';
import { BytesToXPipe } from '../../ui/text/bytes-to-x-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { formatMoney } from '../../ui/text/money';
import { isFree, isYearly } from '../payment/subscription';
import { VnPlanIcon } from './vn-plan-icon';

/** A plan in the list of plans, with a radio button to choose it. */
@Component({
  selector: 'vn-plan-offer',
  imports: [BytesToXPipe, TranslatePipe, VnIcon, VnPlanIcon],
  templateUrl: './vn-plan-offer.html',
  styleUrl: './vn-plan-offer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.chosen]': 'chosen()', '[class.priceless]': '!plan().plan_cost' },
})
export class VnPlanOffer {
  private readonly lang = inject(Translations).lang;

  readonly plan = input.required<Plan>();
  readonly chosen = input.required<boolean>();
  readonly choose = output();

  /**
   * Templates reach only class members, so the imported icon and functions are exposed as fields.
   */
  protected readonly check = check;
  protected readonly isFree = isFree;
  protected readonly isYearly = isYearly;
  /**
   * Plan 12 gives `plan-12`. Ids must stay unique among the offers on a page.
   */
  protected readonly id = computed(() => `plan-${this.plan().id}`);
  /**
   * Reads `lang()` inside the computed value, so the price is formatted again when that signal
   * changes.
   */
  protected readonly price = computed(() => {
    const { plan_cost, plan_cost_currency } = this.plan();
    return formatMoney(plan_cost, plan_cost_currency, this.lang());
  });
}
