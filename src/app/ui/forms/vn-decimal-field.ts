import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
} from '@angular/core';

import { Translations } from '../../startup/translations';
import { bothReadings, readDecimal, writeDecimal } from '../text/decimal';
import { VnControl } from './vn-control';
import { VnField } from './vn-field';

const MONEY_DIGITS = 2;

/**
 * Field for a decimal number, with a comma or a point. A native number field accepts only one of them, depending on the
 * browser's locale. `readDecimal` parses the text, `writeDecimal` formats a number for the field.
 */
@Component({
  selector: 'vn-decimal-field',
  imports: [VnControl, VnField],
  template: `
    <vn-field [label]="label()" [errors]="{ unfit: problem() }">
      <input
        #control
        inputmode="decimal"
        autocomplete="off"
        [attr.autofocus]="autofocus() ? '' : null"
        [attr.enterkeyhint]="autofocus() ? 'done' : null"
        [required]="required()"
        [fits]="fits"
        [(vnControl)]="number"
        (focus)="control.select()"
      />
    </vn-field>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDecimalField {
  private readonly translations = inject(Translations);

  readonly label = input.required<string>();
  /** The text as typed. */
  readonly number = model.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  /**
   * For the main field of a dialog: it gets the focus, and Enter on a phone's keyboard submits instead of moving on.
   */
  readonly autofocus = input(false, { transform: booleanAttribute });
  /** Allows two decimal places at most. */
  readonly isMoney = input(false, { transform: booleanAttribute });
  /** Smallest allowed number. */
  readonly least = input(0);
  /** Error for a number below `least`. */
  readonly tooLittle = input('');

  protected readonly problem = computed(() => this.problemOf(this.number()));
  protected readonly fits = (text: string): boolean => !text || !this.problemOf(text);

  private problemOf(text: string): string {
    const number = readDecimal(text);
    const isWhole = !this.isMoney() || Number(number?.toFixed(MONEY_DIGITS)) === number;
    if (number !== undefined && isWhole) {
      return number < this.least() ? this.tooLittle() : '';
    }
    const [lang, digits] = [this.translations.lang(), this.isMoney() ? MONEY_DIGITS : undefined];
    const both = bothReadings(text)?.map((reading) => writeDecimal(reading, lang, digits));
    // If the text is ambiguous, such as "1.250", ask which number is meant: "1250 or 1.25?"
    const choice = both && new Intl.ListFormat(lang, { type: 'disjunction' }).format(both);
    return choice
      ? `${this.translations.get('MISC.WHICH_NUMBER')} ${choice}?`
      : this.translations.get('MISC.NO_NUMBER');
  }
}
