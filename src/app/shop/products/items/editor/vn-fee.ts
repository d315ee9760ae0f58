import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import { TranslatePipe } from '../../../../startup/translate-pipe';
import { Translations } from '../../../../startup/translations';
import { formatMoney } from '../../../../ui/text/money';
import { CURRENCY } from './item-values';

/** A fee that the shop keeps of each sale, with a button to calculate it again. */
@Component({
  selector: 'vn-fee',
  imports: [TranslatePipe],
  template: `
    <span class="name">{{ label() }}</span>
    <output>{{ shown() }}</output>
    <button
      type="button"
      class="vn-button quiet"
      [attr.aria-label]="('VERBS.CALCULATE' | translate) + ': ' + label()"
      [disabled]="current() === undefined"
      (click)="calculated.emit(current()!)"
    >
      {{ 'VERBS.CALCULATE' | translate }}
    </button>
    <p role="status">{{ isOld() ? note() : '' }}</p>
  `,
  styleUrl: './vn-fee.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFee {
  private readonly translations = inject(Translations);

  readonly label = input.required<string>();
  /** Displayed fee in cents, `undefined` if none was calculated yet. */
  readonly fee = input.required<number | undefined>();
  /** Fee in cents for the present values of the form, `undefined` while one of them is missing. */
  readonly current = input.required<number | undefined>();
  /** Whether the user has changed a value that the fee depends on. */
  readonly isTouched = input.required<boolean>();
  /** Hint that is shown while `fee` is out of date. */
  readonly note = input.required<string>();
  readonly calculated = output<number>();

  protected readonly isOld = computed(
    () => this.isTouched() && this.current() !== undefined && this.current() !== this.fee(),
  );
  protected readonly shown = computed(() => {
    const fee = this.fee();
    return fee === undefined ? '–' : formatMoney(fee / 100, CURRENCY, this.translations.lang());
  });
}
