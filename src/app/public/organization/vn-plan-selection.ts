import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { Loading } from '../../core/loading';
import { Sending } from '../../core/sending';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnForm } from '../../ui/forms/vn-form';
import { BytesToXPipe } from '../../ui/text/bytes-to-x-pipe';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { PlanSrv } from '../payment/plan-srv';
import { keepPurchase, readPurchase } from '../payment/purchases';
import { ChosenPlan, Discount, activeIds, isFree, isYearly, paidPlanIn } from '../payment/subscription';
import { VnSubmit } from '../vn-submit';
import { DiscountCode } from './discount-code';
import { VnDiscountCode } from './vn-discount-code';
import { VnPlanOffer } from './vn-plan-offer';

type Period = 'MONTHLY' | 'YEARLY';

/** List of a brand's plans, from which the user chooses one, with an optional discount code. */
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
  /** Organization that gets the plan. */
  readonly organizationId = input.required<number>();
  /** Id of the plan that the URL names, selected at first. */
  readonly named = input<string>();
  readonly planSelected = output<ChosenPlan>();

  protected readonly plans = new Loading<Plan[]>();
  /** Plan that was selected on an earlier visit of this step, or else the one that the URL names. */
  private readonly before = computed(() => {
    const id = readPurchase(this.organizationId()).ticked?.plan ?? this.named();
    return this.plans.answer()?.find((plan) => String(plan.id) === String(id));
  });
  protected readonly period = linkedSignal<Period>(() => {
    const before = this.before();
    return before && isYearly(before) ? 'YEARLY' : 'MONTHLY';
  });
  protected readonly offered = computed(() =>
    this.plans
      .answer()
      ?.filter((plan) => plan.plan_duration.toUpperCase().includes(this.period()))
      .filter((plan) => !this.isPhone || isFree(plan)),
  );
  protected readonly basic = computed(() =>
    this.offered()?.find(({ plan_short_name }) => plan_short_name === 'FREE'),
  );

  private readonly picked = linkedSignal(() => this.before() ?? this.plans.answer()?.find(isFree));
  /** The selected plan, or its counterpart for the displayed period. A plan that is not visible can't be bought. */
  protected readonly chosen = computed(() => {
    const picked = this.picked();
    // Plans whose price is still missing can't be ordered. Free plans can: their price is "0".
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
  /** Paid plan that stays active if the user goes on with the chosen, free one. */
  protected readonly kept = computed(() => {
    const chosen = this.chosen();
    return chosen && isFree(chosen) ? paidPlanIn(this.plans.answer()) : undefined;
  });
  protected readonly checking = new Sending();
  /** Ids of the plans that were displayed as active, in either period. */
  private readonly seen = new Set<number>();

  constructor() {
    effect(() => {
      const chosen = this.chosen();
      activeIds(this.offered() ?? []).forEach((id) => this.seen.add(id));
      if (chosen) {
        this.keep(chosen, this.code.discount.answer());
      }
    });
  }

  ngOnInit(): void {
    const { ticked } = readPurchase(this.organizationId());
    this.code.type(ticked?.code ?? '');
    ticked?.seen?.forEach((id) => this.seen.add(id));
    void this.plans.ask(async (abortSignal) => {
      const { plans } = await this.planSrv.requestPlans(this.cluster(), this.organizationId());
      const plan = plans.find(({ id }) => id === ticked?.plan);
      if (ticked?.isAccepted && plan && !abortSignal.aborted) {
        // The code may have expired since it was accepted.
        this.code.apply(plan);
      }
      return plans;
    });
  }

  protected showPeriod(period: Period): void {
    this.period.set(period);
    this.code.discount.clear();
  }

  protected choose(plan: Plan): void {
    this.picked.set(plan);
    this.checking.forgive();
    this.code.leavePlan();
  }

  protected next(): void {
    const plan = this.chosen();
    if (!plan) {
      this.missPlan();
    } else if (isFree(plan)) {
      void this.checking.run(async (abortSignal) => {
        // Load the plans again: a paid one may have been bought in another window.
        const { plans } = await this.planSrv.requestPlans(this.cluster(), this.organizationId());
        const kept = paidPlanIn(plans);
        // The user may have selected another plan during the request.
        if (!abortSignal.aborted && plan === this.chosen()) {
          this.planSelected.emit({ plan, kept });
        }
      });
    } else {
      this.code.settle(plan, (discount) => {
        this.keep(plan, discount);
        // A plan that was replaced since may have been bought again elsewhere.
        const seen = activeIds(this.plans.answer()!).filter((id) => this.seen.has(id));
        this.planSelected.emit({ plan, discount, seen });
      });
    }
  }

  protected missPlan(): void {
    this.isMissed.set(true);
    this.host.querySelector<HTMLElement>("input[name='plan']:enabled")?.focus();
  }

  /** Keeps the selection for a reload, and for a user who comes back from the next step. */
  private keep({ id }: Plan, discount?: Discount): void {
    const isAccepted = discount !== undefined;
    const ticked = { plan: id, code: this.code.text(), isAccepted, seen: [...this.seen] };
    keepPurchase(this.organizationId(), { ticked });
  }
}
