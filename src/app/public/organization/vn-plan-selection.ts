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
import { VnForm } from '../../ui/forms/vn-form';
import { BytesToXPipe } from '../../ui/text/bytes-to-x-pipe';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { ChosenPlan, isFree } from '../payment/subscription';
import { VnSubmit } from '../vn-submit';
import { DiscountCode } from './discount-code';
import { PlanSrv } from './plan-srv';
import { VnDiscountCode } from './vn-discount-code';
import { VnPlanOffer } from './vn-plan-offer';

type Period = 'MONTHLY' | 'YEARLY';

/** The plans of a brand, to compare and to choose one, with a discount code perhaps. */
@Component({
  selector: 'vn-plan-selection',
  imports: [
    BytesToXPipe,
    CapitalPipe,
    TranslatePipe,
    VnDiscountCode,
    VnForm,
    VnLoading,
    VnPlanOffer,
    VnSubmit,
  ],
  templateUrl: './vn-plan-selection.html',
  styleUrl: './vn-plan-selection.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.--plans]': 'offered()?.length' },
})
export class VnPlanSelection implements OnInit {
  private readonly planSrv = inject(PlanSrv);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly isPhone = inject(ENVIRONMENT_GLOBALS).IS_PHONE_BUILD;

  readonly cluster = input.required<string>();
  /** For whom the plan is. */
  readonly organizationId = input.required<number>();
  readonly planSelected = output<ChosenPlan>();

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

  protected readonly code = new DiscountCode(this.organizationId);
  protected readonly takesCode = computed(() => {
    const chosen = this.chosen();
    return !chosen || !isFree(chosen);
  });
  protected readonly isMissed = signal(false);

  ngOnInit(): void {
    void this.plans.ask(() => this.planSrv.requestPlans(this.cluster()));
  }

  protected showPeriod(period: Period): void {
    this.period.set(period);
    this.code.discount.clear();
  }

  protected choose(plan: Plan): void {
    this.picked.set(plan);
    this.code.leavePlan();
  }

  protected next(): void {
    const plan = this.chosen();
    if (!plan) {
      this.missPlan();
    } else if (isFree(plan)) {
      this.planSelected.emit({ plan });
    } else {
      this.code.settle(plan, (discount) => this.planSelected.emit({ plan, discount }));
    }
  }

  protected missPlan(): void {
    this.isMissed.set(true);
    this.host.querySelector<HTMLElement>("input[name='plan']:enabled")?.focus();
  }
}
