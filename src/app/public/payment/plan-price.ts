import { computed, inject, linkedSignal } from '@angular/core';

import type { Charge, Plan, PlanOrder } from '../../../contract/billing';
import { Loading } from '../../core/loading';
import { SettingsSrv } from './settings-srv';
import type { ChosenPlan, PaymentMode } from './subscription';

export interface OrderedPrice {
  readonly order: PlanOrder;
  readonly charge: Charge;
}

function modesOf({ trial_duration }: Plan, { price_incl_vat }: Charge): PaymentMode[] {
  const hasTrial = trial_duration > 0;
  if (price_incl_vat === 0) {
    return [hasTrial ? 'trial' : 'free'];
  }
  return hasTrial ? ['normal', 'trial'] : ['normal'];
}

/** Orders the chosen plan, and loads its price and the available payment modes. */
export class PlanPrice {
  private readonly settingsSrv = inject(SettingsSrv);
  private order?: PlanOrder;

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

  constructor(
    private readonly organizationId: () => number,
    private readonly chosen: () => ChosenPlan,
  ) {}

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

  private requestCharge({ order_id }: PlanOrder): Promise<Charge> {
    return this.settingsSrv.getCharge(order_id, this.organizationId(), this.chosen().discount?.discountCode);
  }
}
