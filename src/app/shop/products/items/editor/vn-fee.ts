import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import { TranslatePipe } from '../../../../startup/translate-pipe';
import { Translations } from '../../../../startup/translations';
import { formatMoney } from '../../../../ui/text/money';
import { CURRENCY } from './item-words';

/** What the shop keeps of a sale, as it was worked out last. */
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
  /** In cents, as it is shown. */
  readonly fee = input.required<number | undefined>();
  /** What it would be by now, once all is known that it depends on. */
  readonly current = input.required<number | undefined>();
  /** Somebody has written what it depends on anew. */
  readonly isTouched = input.required<boolean>();
  /** What is said as long as another one is shown. */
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
