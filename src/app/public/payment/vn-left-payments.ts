import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';

import { Auth } from '../../session/auth';
import { forgetUnfinishedPayment, readUnfinishedPayments } from '../../session/unfinished-payments';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnPaymentNumber } from './vn-payment-number';

/**
 * Numbers of the payments that the user has gone on without. They may have charged a card, so each stays until the user
 * removes it. The contact form also shows those that can still be completed, since their page leads there.
 */
@Component({
  selector: 'vn-left-payments',
  imports: [TranslatePipe, VnPaymentNumber],
  template: `
    @for (payment of payments(); track payment.begunAt) {
      <aside>
        <vn-payment-number
          about="INSIDE_PAGE.ORGANIZATIONS.CONFIRMATION_PANEL.EARLIER_LEFT"
          [payment]="payment"
          [isContactPage]="isContactPage()"
        />
        @if (payment.isLeft) {
          <button type="button" class="vn-button quiet" (click)="forget(payment)">
            {{ 'VERBS.CLOSE' | translate }}
          </button>
        }
      </aside>
    }
  `,
  styles: `
    aside {
      display: flex;
      flex-wrap: wrap;
      gap: 0.5rem 1rem;
      align-items: center;
      justify-content: space-between;
      padding: 1rem;
      margin-bottom: 1.5rem;
      background: var(--mat-sys-surface-container);
      border-radius: var(--mat-sys-corner-medium);
    }

    vn-payment-number {
      flex: 1 1 20rem;
    }

    button {
      margin: 0 -0.5rem;
      padding: 0 0.5rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLeftPayments {
  private readonly user = inject(Auth).user;

  readonly isContactPage = input(false, { transform: booleanAttribute });

  protected readonly payments = computed(() =>
    readUnfinishedPayments(this.user()?.id).filter(({ isLeft }) => isLeft || this.isContactPage()),
  );
  protected readonly forget = forgetUnfinishedPayment;
}
