/*
 * Lets the user type a discount code and have it checked against the chosen plan. The text, the
 * running check and its result live in the `DiscountCode` passed in by the parent, so the parent
 * can later settle the same code. This component adds only the guards before a check and the
 * formatting of prices.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { check } from '../../ui/icons';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { formatMoney } from '../../ui/text/money';
import { isYearly } from '../payment/subscription';
import type { DiscountCode } from './discount-code';

/** Field for a discount code, which also displays the discounted price of the chosen plan. */
@Component({
  selector: 'vn-discount-code',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnField, VnForm, VnIcon],
  templateUrl: './vn-discount-code.html',
  styleUrl: './vn-discount-code.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDiscountCode {
  private readonly lang = inject(Translations).lang;
  private readonly field = viewChild.required<ElementRef<HTMLElement>>('field');

  readonly code = input.required<DiscountCode>();
  readonly plan = input.required<Plan | undefined>();
  readonly planMissed = output();

  protected readonly check = check;
  protected readonly isYearly = isYearly;
  protected readonly isMissed = signal(false);

  /**
   * The order of the guards matters: with neither a plan nor a code, only the missing plan is
   * reported. A code of nothing but spaces counts as missing, because `DiscountCode` trims it too.
   */
  protected apply(): void {
    const plan = this.plan();
    if (!plan) {
      this.planMissed.emit();
    } else if (!this.code().text().trim()) {
      this.isMissed.set(true);
      this.field().nativeElement.focus();
    } else if (!this.code().discount.underWay()) {
      // Skipped while a check is running, since `apply` would clear that one and start over.
      // Without a callback, the discount is only stored and nothing goes on from here.
      this.code().apply(plan);
    }
  }

  /**
   * Takes the currency from the plan, as the amount comes without one.
   */
  protected money(amount: number, { plan_cost_currency }: Plan): string {
    return formatMoney(amount, plan_cost_currency, this.lang());
  }
}
