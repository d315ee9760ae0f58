/*
 * Turns a plan, a payment mode and a renewal date into a paragraph of translated text. In mode
 * `normal`, the renewal sentences are shown; any other mode shows the length of the trial instead
 * and doesn't use the date. The sentence REVIEW_MSG_4 closes the paragraph in both cases.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { formatDate, readTime } from '../../core/dates';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import type { PaymentMode } from './subscription';

/** Terms that the user accepts by paying now, or by starting a trial. */
@Component({
  selector: 'vn-payment-terms',
  imports: [CapitalPipe, TranslatePipe],
  template: `
    @if (mode() === 'normal') {
      @if (end()) {
        {{ 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.SUBSCRIPTION_FOR' | translate }}
        {{ plan().type | capital }} <strong>{{ plan().plan_title }}</strong>
        {{ 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.REVIEW_MSG_2' | translate }} {{ end() }}.
        {{ 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.REVIEW_MSG_3' | translate }} {{ end() }}.
      }
    } @else {
      {{ 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.REVIEW_MSG_5_1' | translate }}
      <strong>{{ plan().trial_duration }}</strong>
      {{ 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.REVIEW_MSG_5_2' | translate }}
    }
    {{ 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.REVIEW_MSG_4' | translate }}.
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPaymentTerms {
  private readonly lang = inject(Translations).lang;

  readonly plan = input.required<Plan>();
  readonly mode = input.required<PaymentMode>();
  /** Date of the renewal, such as "2026-03-05". Empty if the service doesn't tell it. */
  readonly expiry = input.required<string>();

  /**
   * Reads two signals, so a new date and a switch of the language both renew the text. The
   * template tests this value before the renewal sentences: an empty result removes them together,
   * instead of leaving gaps where the date belongs.
   */
  protected readonly end = computed(() => formatDate(readTime(this.expiry()), this.lang()));
}
