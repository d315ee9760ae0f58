import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { Loading } from '../../core/loading';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnForm } from '../../ui/forms/vn-form';
import { check } from '../../ui/icons';
import { BytesToXPipe } from '../../ui/text/bytes-to-x-pipe';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { VnSubmit } from '../vn-submit';
import { formatMoney } from './money';
import { PaymentSrv } from './payment-srv';
import { PlanSrv } from './plan-srv';
import type { ChosenPlan, Discount } from './subscription';
import { VnPlanOffer } from './vn-plan-offer';

type Period = 'MONTHLY' | 'YEARLY';

const isFree = ({ plan_cost }: Plan): boolean => plan_cost === '0';

/** The plans of a brand, to compare and to choose one, with a discount code perhaps. */
@Component({
  selector: 'vn-plan-selection',
  imports: [
    BytesToXPipe,
    CapitalPipe,
    TranslatePipe,
    VnControl,
    VnField,
    VnForm,
    VnIcon,
    VnLoading,
    VnPlanOffer,
    VnSubmit,
  ],
  templateUrl: './vn-plan-selection.html',
  styleUrl: './vn-plan-selection.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlanSelection implements OnInit {
  private readonly planSrv = inject(PlanSrv);
  private readonly paymentSrv = inject(PaymentSrv);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly isPhone = inject(ENVIRONMENT_GLOBALS).IS_PHONE_BUILD;
  private readonly lang = inject(Translations).lang;

  readonly cluster = input.required<string>();
  /** For whom the plan is. */
  readonly organizationId = input.required<number>();
  readonly planSelected = output<ChosenPlan>();

  protected readonly check = check;
  protected readonly plans = new Loading<Plan[]>();
  protected readonly period = signal<Period>('MONTHLY');
  protected readonly offered = computed(() =>
    this.plans
      .answer()
      ?.filter((plan) => plan.plan_duration.toUpperCase().includes(this.period()))
      .filter((plan) => !this.isPhone || isFree(plan)),
  );
  protected readonly basic = computed(() =>
    this.offered()?.find(({ plan_short_name }) => plan_short_name === 'FREE'),
  );

  private readonly picked = linkedSignal(() => this.plans.answer()?.find(isFree));
  /** Paid by the month or by the year, it is the same plan to the user. One that is not in sight is never bought. */
  protected readonly chosen = computed(() => {
    const picked = this.picked();
    // Without a price nothing could be ordered.
    const priced = this.offered()?.filter(({ plan_cost }) => plan_cost) ?? [];
    return (
      priced.find(({ id }) => id === picked?.id) ??
      priced.find(({ plan_short_name }) => plan_short_name === picked?.plan_short_name)
    );
  });

  protected readonly code = signal('');
  /** What the code is worth with the chosen plan: whatever changes one of them drops it, and an answer on its way. */
  protected readonly discount = new Loading<Discount>();
  protected readonly takesCode = computed(() => {
    const chosen = this.chosen();
    return !chosen || !isFree(chosen);
  });
  protected readonly missing = signal<'plan' | 'code' | undefined>(undefined);

  ngOnInit(): void {
    void this.plans.ask(() => this.planSrv.requestPlans(this.cluster()));
  }

  protected showPeriod(period: Period): void {
    this.period.set(period);
    this.discount.clear();
  }

  protected choose(plan: Plan): void {
    // An accepted code went with its plan. One that was only typed still waits to be tried.
    if (this.discount.answer()) {
      this.code.set('');
    }
    this.picked.set(plan);
    this.discount.clear();
  }

  protected type(code: string): void {
    this.code.set(code);
    this.discount.clear();
  }

  protected apply(): void {
    const plan = this.chosen();
    if (!plan) {
      this.miss('plan');
    } else if (!this.code().trim()) {
      this.miss('code');
    } else if (!this.discount.underWay()) {
      this.validateDiscount(plan);
    }
  }

  /** Tries a code first that was typed and not applied. Whoever was told that it is invalid may go on without. */
  protected next(): void {
    const plan = this.chosen();
    const discount = this.discount.answer();
    const failure = this.discount.failure();
    if (!plan) {
      this.miss('plan');
    } else if (this.discount.underWay()) {
      return;
    } else if (discount) {
      this.planSelected.emit({ plan, discount });
    } else if (isFree(plan) || !this.code().trim() || (failure && !failure.unanswered)) {
      this.planSelected.emit({ plan });
    } else {
      this.validateDiscount(plan, (accepted) => this.planSelected.emit({ plan, discount: accepted }));
    }
  }

  protected money(amount: number, { plan_cost_currency }: Plan): string {
    return formatMoney(amount, plan_cost_currency, this.lang());
  }

  private validateDiscount(plan: Plan, goOn?: (discount: Discount) => void): void {
    const discountCode = this.code().trim();
    // It may no longer be valid.
    this.discount.clear();
    void this.discount.ask(async (left) => {
      const reply = await this.paymentSrv.validateDiscount({
        discount_code: discountCode,
        product_ref_id: plan.id,
        product_type: 'PLAN',
        product_price: plan.plan_cost,
        organization_id: this.organizationId(),
      });
      const discount = { ...reply, discountCode };
      if (!left.aborted) {
        goOn?.(discount);
      }
      return discount;
    });
  }

  private miss(what: 'plan' | 'code'): void {
    this.missing.set(what);
    this.host.querySelector<HTMLElement>(`input[name='${what}']:enabled`)?.focus();
  }
}
