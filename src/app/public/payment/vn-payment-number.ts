import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../../session/address-pipe';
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

    // Breaks only if it is longer than a line.
    span {
      display: inline-block;
      max-width: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPaymentNumber {
  readonly about = input.required<TextKey>();
  readonly number = input.required<string>();
  /** Whether the user is already at the contact form, so that no link is needed. */
  readonly isContactPage = input(false);
}
