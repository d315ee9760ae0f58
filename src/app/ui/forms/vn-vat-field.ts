import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { isEUCountry, vatNumber } from './vat-number';
import { VnControl } from './vn-control';
import { VnField } from './vn-field';

/**
 * Field for a VAT number. Where VAT numbers begin with the country code, the code is shown in front; `vatNumber` joins
 * both.
 */
@Component({
  selector: 'vn-vat-field',
  imports: [TranslatePipe, VnControl, VnField],
  template: `
    <vn-field
      [label]="label()"
      [placeholder]="placeholder()"
      [hint]="hint()"
      [errors]="{ unfit: 'MISC.REQUIRED' | translate }"
    >
      @if (code()) {
        <span aria-hidden="true">{{ code() }}</span>
      }
      <input
        autocomplete="off"
        autocapitalize="characters"
        spellcheck="false"
        [class.behind]="code()"
        [attr.aria-label]="code() && label() + ' ' + code()"
        [required]="required()"
        [fits]="fits()"
        [(vnControl)]="number"
      />
    </vn-field>
  `,
  styleUrl: './vn-vat-field.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVatField {
  private readonly translations = inject(Translations);

  readonly label = input.required<string>();
  readonly placeholder = input.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  /** ISO code of the country: "GR" for Greece, although Greek VAT numbers usually begin with "EL". */
  readonly country = input.required<string>();
  /** The text as typed, with or without the country code. */
  readonly number = model.required<string>();

  protected readonly code = computed(() => (isEUCountry(this.country()) ? this.country() : ''));
  protected readonly hint = computed(() => {
    const [name, example] = [
      this.translations.get('INSIDE_PAGE.PROFILE.PROFILE_DET.VAT'),
      this.translations.get('MISC.EXAMPLE'),
    ];
    return this.code() && `(${name} ${example}: ${this.code()}-XXXXXXXX)`;
  });
  /** A country code without a number is invalid. */
  protected readonly fits = computed(() => {
    const country = this.country();
    return (text: string) => !text || vatNumber(country, text) !== '';
  });
}
