import { inject, signal } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { Loading } from '../../core/loading';
import { PaymentSrv } from '../payment/payment-srv';
import { Discount, discountCheck } from '../payment/subscription';

/** A typed discount code, and the discount that it gives on the chosen plan. */
export class DiscountCode {
  private readonly paymentSrv = inject(PaymentSrv);
  private readonly typed = signal('');

  readonly text = this.typed.asReadonly();
  /** Result of checking the code. It is cleared, even while still loading, when the code or the plan changes. */
  readonly discount = new Loading<Discount>();

  constructor(private readonly organizationId: () => number) {}

  type(text: string): void {
    this.typed.set(text);
    this.discount.clear();
  }

  /**
   * Call this when another plan is chosen. An accepted code is removed, since it was only checked for the old plan. A
   * code that was typed but not applied stays.
   */
  leavePlan(): void {
    this.type(this.discount.answer() ? '' : this.typed());
  }

  /**
   * Checks a typed code, unless that was done before, and calls `goOn` with the discount, if any. If the code is
   * rejected, the user sees the error first: only the next call goes on, without a discount.
   */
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
    // Clear the old discount, since the code may have expired meanwhile.
    this.discount.clear();
    void this.discount.ask(async (abortSignal) => {
      const check = discountCheck(discountCode, plan, this.organizationId());
      const reply = await this.paymentSrv.validateDiscount(check);
      const discount = { ...reply, discountCode };
      if (!abortSignal.aborted) {
        goOn?.(discount);
      }
      return discount;
    });
  }
}
