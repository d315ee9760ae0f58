import { inject, signal } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { Loading } from '../../core/loading';
import { PaymentSrv } from '../payment/payment-srv';
import type { Discount } from '../payment/subscription';

/** A discount code as it is typed, and what it is worth with one plan. */
export class DiscountCode {
  private readonly paymentSrv = inject(PaymentSrv);
  private readonly typed = signal('');

  readonly text = this.typed.asReadonly();
  /** Whatever changes the code or the plan clears it, and drops an answer on its way. */
  readonly discount = new Loading<Discount>();

  constructor(private readonly organizationId: () => number) {}

  type(text: string): void {
    this.typed.set(text);
    this.discount.clear();
  }

  /** Goes on with one that was typed before, and accepted perhaps. */
  take(text: string, discount?: Discount): void {
    this.type(text);
    if (discount) {
      void this.discount.ask(async () => discount);
    }
  }

  /** An accepted code goes with its plan. One that was only typed still waits to be tried. */
  leavePlan(): void {
    this.type(this.discount.answer() ? '' : this.typed());
  }

  /** Tries a code first that was typed and not applied. Whoever was told that it is invalid may go on without. */
  settle(plan: Plan, goOn: (discount?: Discount) => void): void {
    const accepted = this.discount.answer();
    const failure = this.discount.failure();
    if (this.discount.underWay()) {
      return;
    }
    if (accepted || !this.typed().trim() || (failure && !failure.unanswered)) {
      goOn(accepted);
    } else {
      this.apply(plan, goOn);
    }
  }

  apply(plan: Plan, goOn?: (discount: Discount) => void): void {
    const discountCode = this.typed().trim();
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
}
