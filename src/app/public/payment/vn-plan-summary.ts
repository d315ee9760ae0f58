/*
 * Formats the amounts and rates of a plan in the current language. The plan is required, while the
 * charge may be undefined, for instance as long as it is loading.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Charge, Plan } from '../../../contract/billing';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { BytesToXPipe } from '../../ui/text/bytes-to-x-pipe';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { formatMoney } from '../../ui/text/money';
import { isYearly } from './subscription';

/** Limits and price of the chosen plan. Projected content takes the place of the price until that has loaded. */
@Component({
  selector: 'vn-plan-summary',
  imports: [BytesToXPipe, CapitalPipe, TranslatePipe],
  templateUrl: './vn-plan-summary.html',
  styleUrl: './vn-plan-summary.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlanSummary {
  private readonly lang = inject(Translations).lang;

  readonly plan = input.required<Plan>();
  readonly charge = input<Charge>();

  protected readonly isYearly = computed(() => isYearly(this.plan()));

  protected percent(rate: number): string {
    // The percent style multiplies by 100, hence the division: a `rate` of 22 becomes 0.22 and
    // reads 22% in English.
    return new Intl.NumberFormat(this.lang(), { style: 'percent', maximumFractionDigits: 2 }).format(
      rate / 100,
    );
  }

  protected money(amount: number): string {
    // The plan's currency takes precedence over that of the charge. With `||`, an empty string
    // falls through to the charge, too.
    return formatMoney(amount, this.plan().plan_cost_currency || this.charge()?.currency, this.lang());
  }
}
