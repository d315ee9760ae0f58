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

const CENTS = 2;

/**
 * Takes a number with a comma or a point: browsers would let only one of them through, whichever they think is right.
 * `readDecimal` tells what it is, `writeDecimal` writes one for it.
 */
@Component({
  selector: 'vn-decimal-field',
  imports: [VnControl, VnField],
  template: `
    <vn-field [label]="label()" [words]="{ unfit: problem() }">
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
  /** As it is typed. */
  readonly number = model.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  /** What somebody has come for: the phone's own key sends it, in place of leading to the next field. */
  readonly autofocus = input(false, { transform: booleanAttribute });
  /** Nothing is smaller than a cent. */
  readonly isMoney = input(false, { transform: booleanAttribute });
  /** Absent: anything above zero will do. */
  readonly least = input<number>();
  /** What is said of anything below that. */
  readonly tooLittle = input('');

  protected readonly problem = computed(() => this.problemOf(this.number()));
  protected readonly fits = (text: string): boolean => !text || !this.problemOf(text);

  private problemOf(text: string): string {
    const number = readDecimal(text);
    const isWhole = !this.isMoney() || Number(number?.toFixed(CENTS)) === number;
    if (number !== undefined && isWhole) {
      const isEnough = number > 0 && number >= (this.least() ?? 0);
      return isEnough ? '' : this.tooLittle() || this.translations.get('MISC.MORE_THAN_ZERO');
    }
    const [lang, digits] = [this.translations.lang(), this.isMoney() ? CENTS : undefined];
    const both = bothReadings(text)?.map((reading) => writeDecimal(reading, lang, digits));
    // "1250 or 1.25"
    const choice = both && new Intl.ListFormat(lang, { type: 'disjunction' }).format(both);
    return choice
      ? `${this.translations.get('MISC.WHICH_NUMBER')} ${choice}?`
      : this.translations.get('MISC.NO_NUMBER');
  }
}
