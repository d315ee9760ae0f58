/*
 * Displays a text with the number of an interrupted payment, and a button that reports the user's
 * wish to go on without it. The component changes nothing itself: the parent supplies the payment
 * and has to act on `left`.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { UnfinishedPayment } from '../../session/unfinished-payments';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';
import { VnPaymentNumber } from './vn-payment-number';

/** Tells about a payment whose end isn't known, and lets the user go on without it. */
@Component({
  selector: 'vn-open-payment',
  imports: [TranslatePipe, VnPaymentNumber],
  template: `
    <vn-payment-number [about]="about()" [payment]="payment()" />
    <button type="button" class="vn-button quiet" (click)="left.emit()">
      {{ 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.GO_ON_WITHOUT' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: block;
    }

    // The button is moved left by its own padding, so that its label begins below the first letter of the payment's text.
    button {
      margin: 0.5rem 0 0 -1.5rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOpenPayment {
  /**
   * Key of the text, not the text itself, since `VnPaymentNumber` translates it.
   */
  readonly about = input.required<TextKey>();
  /**
   * Its `intentId` is displayed, or its `orderId` if there is none.
   */
  readonly payment = input.required<UnfinishedPayment>();
  readonly left = output();
}
