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

/** Takes a VAT number, behind the code of its country where it has one. `vatNumber` puts them together. */
@Component({
  selector: 'vn-vat-field',
  imports: [TranslatePipe, VnControl, VnField],
  template: `
    <vn-field
      [label]="label() + (required() ? ' *' : '')"
      [placeholder]="placeholder()"
      [hint]="hint()"
      [words]="{ unfit: 'MISC.REQUIRED' | translate }"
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
  /** Its code. */
  readonly country = input.required<string>();
  /** As it is typed. */
  readonly number = model.required<string>();

  protected readonly code = computed(() => (isEUCountry(this.country()) ? this.country() : ''));
  protected readonly hint = computed(() => {
    const [name, example] = [
      this.translations.get('INSIDE_PAGE.PROFILE.PROFILE_DET.VAT'),
      this.translations.get('MISC.EXAMPLE'),
    ];
    return this.code() && `(${name} ${example}: ${this.code()}-XXXXXXXX)`;
  });
  /** The code alone is no number. */
  protected readonly fits = computed(() => {
    const country = this.country();
    return (text: string) => !text || vatNumber(country, text) !== '';
  });
}
