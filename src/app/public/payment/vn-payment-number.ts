import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../../session/address-pipe';
import type { UnfinishedPayment } from '../../session/unfinished-payments';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';

/**
 * Text about a payment that was interrupted, with a link to the contact form and the number of the payment or its
 * order, which the user should send.
 */
@Component({
  selector: 'vn-payment-number',
  imports: [AddressPipe, RouterLink, TranslatePipe],
  template: `
    {{ about() | translate }}
    @if (isContactPage()) {
      <span>{{ number() }}</span>
    } @else {
      <a class="vn-link" target="_blank" [routerLink]="'vontrelHome' | address: { home: 'contact' }">
        {{ 'CONTACT_FORM.TITLE' | translate }}</a>: <span>{{ number() }}</span>
    }
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }

    // The number of a payment stays on one line, unless it is longer than that.
    span {
      display: inline-block;
      max-width: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPaymentNumber {
  readonly about = input.required<TextKey>();
  readonly payment = input.required<Pick<UnfinishedPayment, 'intentId' | 'orderId'>>();
  /** Whether the user is already at the contact form, so that no link is needed. */
  readonly isContactPage = input(false);

  /** The payment provider's number, or that of the order if no other is known. */
  protected readonly number = computed(() => this.payment().intentId ?? this.payment().orderId);
}
