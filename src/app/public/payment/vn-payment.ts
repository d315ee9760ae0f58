import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import type { UnfinishedPayment } from '../../session/unfinished-payments';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnForm } from '../../ui/forms/vn-form';
import { VnLongWait } from '../../ui/forms/vn-long-wait';
import { VnLoading } from '../../ui/vn-loading';
import { VnSubmit } from '../vn-submit';
import { formatMoney } from '../../ui/text/money';
import { PlanPayment } from './plan-payment';
import type { ChosenPlan, PaidPlan } from './subscription';
import { VnCardBox } from './vn-card-box';
import { VnInvoice } from './vn-invoice';
import { VnOpenPayment } from './vn-open-payment';
import { VnPaymentTerms } from './vn-payment-terms';
import { VnPlanSummary } from './vn-plan-summary';

/** Page with invoice details, price and payment of the chosen plan. */
@Component({
  selector: 'vn-payment',
  imports: [
    TranslatePipe,
    VnCardBox,
    VnForm,
    VnInvoice,
    VnLoading,
    VnLongWait,
    VnOpenPayment,
    VnPaymentTerms,
    VnPlanSummary,
    VnSubmit,
  ],
  templateUrl: './vn-payment.html',
  styleUrl: './vn-payment.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPayment implements OnInit {
  private readonly lang = inject(Translations).lang;
  private readonly invoice = viewChild.required(VnInvoice);
  private readonly cardBox = viewChild(VnCardBox);
  private readonly submit = viewChild(VnSubmit, { read: ElementRef<HTMLElement> });

  readonly cluster = input.required<string>();
  readonly organizationId = input.required<number>();
  readonly chosen = input.required<ChosenPlan>();
  readonly paid = output<PaidPlan>();
  /**
   * This page no longer shows what is true: the payment was started or continued in another window, or the user goes on
   * without it. Emits the payment that was displayed, unless it was left.
   */
  readonly outdated = output<UnfinishedPayment | undefined>();

  protected readonly payment = new PlanPayment(this.cluster, this.organizationId, this.chosen, (payment) =>
    this.outdated.emit(payment),
  );
  protected readonly price = this.payment.price;

  ngOnInit(): void {
    void this.payment.open();
  }

  protected async pay(): Promise<void> {
    const details = this.invoice().details() ?? [];
    // Focus the submit button: a field in which the user has pressed Enter gets disabled now, and would lose the focus.
    this.submit()?.nativeElement.querySelector('button')?.focus();
    const paid = await this.payment.pay(details, () => this.cardBox()!.createPaymentMethod());
    if (paid) {
      this.paid.emit(paid);
    }
  }

  protected money(amount: number): string {
    const currency = this.chosen().plan.plan_cost_currency || this.price.loading.answer()?.charge.currency;
    return formatMoney(amount, currency, this.lang());
  }
}
