/*
 * Displays the outcome of a payment from a single input and hands control back through a single
 * output. Whether `settled` has a plan decides both the heading and the text around the payment
 * number: with a plan, the heading names it; without one, it says that there is no access.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import type { SettledPayment } from '../payment/interrupted-payment';
import { VnPaymentNumber } from '../payment/vn-payment-number';

/** Tells once that an interrupted payment needs nothing more, and whom to ask if its card was charged in vain. */
@Component({
  selector: 'vn-settled-payment',
  imports: [CapitalPipe, TranslatePipe, VnPaymentNumber],
  template: `
    <h1>
      @if (settled().plan; as plan) {
        {{ 'INSIDE_PAGE.ORGANIZATIONS.CONFIRMATION_PANEL.HAS_PLAN' | translate }}
        {{ plan.type | capital }} {{ plan.plan_title }}
      } @else {
        {{ 'INSIDE_PAGE.ORGANIZATIONS.CONFIRMATION_PANEL.NO_ACCESS' | translate }}
      }
    </h1>
    <p>
      <vn-payment-number
        [about]="
          settled().plan
            ? 'INSIDE_PAGE.ORGANIZATIONS.CONFIRMATION_PANEL.EARLIER'
            : 'INSIDE_PAGE.ORGANIZATIONS.CONFIRMATION_PANEL.EARLIER_LOST'
        "
        [payment]="settled().payment"
      />
    </p>
    <button type="button" class="vn-button wide" (click)="read.emit()">
      {{ 'INSIDE_PAGE.ORGANIZATIONS.CONFIRMATION_PANEL.GO_BACK' | translate }}
    </button>
  `,
  styleUrl: './vn-confirmation.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSettledPayment {
  /**
   * The payment is passed on in both cases; only the plan may be absent.
   */
  readonly settled = input.required<SettledPayment>();
  /**
   * Emitted by the button. The component keeps no state of its own, so the parent has to remove
   * the message.
   */
  readonly read = output();
}
