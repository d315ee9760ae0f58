/*
 * Binds the inputs for first name, surname and nationality straight to the seller's fields of one
 * person, selected by prefix. There is no copy of the input in between, so edits are in `fields`
 * at once.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnCountryField } from '../../../ui/forms/vn-country-field';
import { VnField } from '../../../ui/forms/vn-field';
import type { PersonPrefix, SellerFields } from '../seller-values';

/** Fields for name and nationality of a person, or of an organization's representative. */
@Component({
  selector: 'vn-seller-names',
  imports: [TranslatePipe, VnControl, VnCountryField, VnField],
  template: `
    @let person = names();
    <vn-field [label]="'NOUNS.NAME' | translate">
      <input required autocomplete="given-name" [(vnControl)]="person.firstname" />
    </vn-field>
    <vn-field [label]="'NOUNS.SURNAME' | translate">
      <input required autocomplete="family-name" [(vnControl)]="person.surname" />
    </vn-field>
    <vn-country-field
      class="wide"
      required
      autocomplete="off"
      [label]="'NOUNS.NATIONALITY' | translate"
      [country]="{ code: '', name: person.nationality() }"
      (countryChange)="person.nationality.set($event?.name ?? '')"
    />
  `,
  styleUrl: './steps.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerNames {
  /**
   * The component writes to the signals in this object, so the parent sees the changes without any
   * output.
   */
  readonly fields = input.required<SellerFields>();
  readonly prefix = input.required<PersonPrefix>();

  /**
   * Builds the keys from the prefix: 'rep_' leads to `rep_firstname`, `rep_surname` and
   * `rep_nationality`. The members must stay signals, because the two-way bindings in the template
   * write to them. Nationality is kept by name alone, which is why the template passes an empty
   * code to the country field and stores '' when no country is selected.
   */
  protected readonly names = computed(() => {
    const [fields, prefix] = [this.fields(), this.prefix()];
    return {
      firstname: fields[`${prefix}firstname`],
      surname: fields[`${prefix}surname`],
      nationality: fields[`${prefix}nationality`],
    };
  });
}
