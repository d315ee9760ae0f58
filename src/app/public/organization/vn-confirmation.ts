import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  OnInit,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
} from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { capital } from '../../ui/text/capital-pipe';
import { formatMoney } from '../../ui/text/money';
import { PaidPlan, isYearly } from '../payment/subscription';

/** Time in milliseconds to read the confirmation before the next page opens. */
const PAUSE = 3000;

/** Confirms the chosen plan, with a button to go on. */
@Component({
  selector: 'vn-confirmation',
  imports: [TranslatePipe],
  templateUrl: './vn-confirmation.html',
  styleUrl: './vn-confirmation.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnConfirmation implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly lang = inject(Translations).lang;

  readonly plan = input.required<Plan>();
  /** Details of the payment, absent for a free plan. */
  readonly paid = input<PaidPlan>();
  /** Paid plan that stays active, if the user has chosen a free one that doesn't replace it. */
  readonly kept = input<Plan>();
  /** Whether the user came to create an Oxel. The page for that then opens automatically. */
  readonly leadsToOxel = input(false, { transform: booleanAttribute });
  readonly read = output();

  protected readonly name = computed(() => {
    const { type, plan_title } = this.kept() ?? this.plan();
    return `${capital(type)} ${plan_title}`;
  });
  protected readonly isYearly = computed(() => isYearly(this.plan()));
  protected readonly price = computed(() => {
    const charge = this.paid()?.charge;
    return charge && formatMoney(charge.price_incl_vat, this.plan().plan_cost_currency, this.lang());
  });
  protected readonly isTrial = computed(
    () => this.paid()?.mode === 'trial' && this.plan().trial_duration > 0,
  );

  ngOnInit(): void {
    if (this.leadsToOxel()) {
      const timer = setTimeout(() => this.read.emit(), PAUSE);
      // Don't navigate if the user has left the page meanwhile.
      this.destroyRef.onDestroy(() => clearTimeout(timer));
    }
  }
}
