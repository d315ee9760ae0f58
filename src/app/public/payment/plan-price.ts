import { DestroyRef, computed, inject, linkedSignal, signal } from '@angular/core';

import type { Charge, Plan, PlanOrder } from '../../../contract/billing';
import { Loading } from '../../core/loading';
import type { RequestFailure } from '../../session/failure-styles';
import { PaymentSrv } from './payment-srv';
import { forgetDiscount } from './purchases';
import { SettingsSrv } from './settings-srv';
import { ChosenPlan, PaymentMode, discountCheck } from './subscription';

export interface OrderedPrice {
  readonly order: PlanOrder;
  readonly charge: Charge;
}

/** Time in milliseconds to read a new price before it can be confirmed. */
const READING_TIME = 1500;

function modesOf({ trial_duration }: Plan, { price_incl_vat }: Charge): PaymentMode[] {
  const hasTrial = trial_duration > 0;
  if (price_incl_vat === 0) {
    return [hasTrial ? 'trial' : 'free'];
  }
  return hasTrial ? ['normal', 'trial'] : ['normal'];
}

/** Orders the chosen plan, and loads its price and the available payment modes. */
export class PlanPrice {
  private readonly paymentSrv = inject(PaymentSrv);
  private readonly settingsSrv = inject(SettingsSrv);
  private order?: PlanOrder;
  private reading?: ReturnType<typeof setTimeout>;

  readonly loading = new Loading<OrderedPrice>();
  readonly modes = computed(() => {
    const price = this.loading.answer();
    return price ? modesOf(this.chosen().plan, price.charge) : [];
  });
  /** The payment mode that the user has chosen, or the first available one if the current price rules that mode out. */
  readonly mode = linkedSignal<PaymentMode[], PaymentMode | undefined>({
    source: this.modes,
    computation: (modes, before) => modes.find((mode) => mode === before?.value) ?? modes[0],
  });
  /** The discount code, until the service refuses it. */
  readonly discountCode = linkedSignal(() => this.chosen().discount?.discountCode);
  /** Why the service has refused the discount code, for example since it has expired meanwhile. */
  readonly codeRefusal = signal<string | undefined>(undefined);
  private readonly changed = signal(false);
  /** Whether the price has just changed, and can't be confirmed yet: nobody has read it. */
  readonly isNew = this.changed.asReadonly();

  constructor(
    private readonly organizationId: () => number,
    private readonly chosen: () => ChosenPlan,
  ) {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.reading));
  }

  /** `known` is what an earlier attempt to pay has found out. */
  ask(known: Partial<OrderedPrice> = {}): Promise<void> {
    this.order = known.order;
    return this.loading.ask(async () => {
      // A retry requests the price again, but reuses the order.
      this.order ??= await this.placeOrder();
      return { order: this.order, charge: known.charge ?? (await this.requestCharge(this.order)) };
    });
  }

  /** Whether the displayed price is still valid. If not, the new one is displayed. */
  async holds({ order, charge }: OrderedPrice): Promise<boolean> {
    const latestCharge = await this.requestCharge(order);
    const isSame =
      latestCharge.price_incl_vat === charge.price_incl_vat &&
      latestCharge.final_due_amount === charge.final_due_amount;
    if (!isSame) {
      await this.loading.ask(async () => ({ order, charge: latestCharge }));
      this.changed.set(true);
      clearTimeout(this.reading);
      this.reading = setTimeout(() => this.changed.set(false), READING_TIME);
    }
    return isSame;
  }

  private async placeOrder(): Promise<PlanOrder> {
    const { order_details } = await this.settingsSrv.getPaymentOptions({
      product_type: 'PLAN',
      product_ref_id: this.chosen().plan.id,
      organization_id: this.organizationId(),
    });
    return order_details;
  }

  /** Requests the price with the discount code, or without it if the service no longer accepts it. */
  private async requestCharge({ order_id }: PlanOrder): Promise<Charge> {
    const request = () => this.settingsSrv.getCharge(order_id, this.organizationId(), this.discountCode());
    try {
      return await request();
    } catch (failure) {
      const codeRefusal = await this.refusalOfCode(failure as RequestFailure);
      if (codeRefusal === undefined) {
        throw failure;
      }
      this.discountCode.set(undefined);
      this.codeRefusal.set(codeRefusal);
      forgetDiscount(this.organizationId());
      return request();
    }
  }

  /** Checks whether the price was refused because of the discount code, and returns the service's reason. */
  private async refusalOfCode({ unanswered }: RequestFailure): Promise<string | undefined> {
    const code = this.discountCode();
    if (!code || unanswered) {
      return undefined;
    }
    return this.paymentSrv
      .validateDiscount(discountCheck(code, this.chosen().plan, this.organizationId()))
      .then(
        () => undefined,
        (failure: RequestFailure) => (failure.unanswered ? undefined : failure.error),
      );
  }
}
