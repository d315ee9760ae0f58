/*
 * Picks one set of address fields out of the seller's fields by prefix, so that the same form
 * serves several addresses. The template works on the picked signals, and a chosen country is
 * written back through them as a name and a code.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import type { Country } from '../../../ui/forms/countries';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnCountryField } from '../../../ui/forms/vn-country-field';
import { VnField } from '../../../ui/forms/vn-field';
import type { AddressPrefix, SellerFields } from '../seller-values';
import { VnProvinceField } from './vn-province-field';

/** Address fields of a person, or of an organization's office. */
@Component({
  selector: 'vn-seller-address',
  imports: [TranslatePipe, VnControl, VnCountryField, VnField, VnProvinceField],
  templateUrl: './vn-seller-address.html',
  styleUrl: './steps.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerAddress {
  readonly fields = input.required<SellerFields>();
  readonly prefix = input.required<AddressPrefix>();

  /**
   * Collects the signals themselves and doesn't read their values. Typing therefore doesn't
   * recompute this object, only a change of `fields` or `prefix` does, and whatever is set on a
   * member lands directly in the seller's fields.
   */
  protected readonly address = computed(() => {
    const [fields, prefix] = [this.fields(), this.prefix()];
    return {
      street: fields[`${prefix}street`],
      houseNumber: fields[`${prefix}house_no`],
      city: fields[`${prefix}city`],
      postalCode: fields[`${prefix}postal_code`],
      province: fields[`${prefix}province`],
      country: fields[`${prefix}country`],
      countryCode: fields[`${prefix}country_code`],
    };
  });

  /**
   * Name and code have to change together, or the address would combine two countries. Without a
   * country both become ''.
   */
  protected move(country?: Country): void {
    this.address().country.set(country?.name ?? '');
    this.address().countryCode.set(country?.code ?? '');
  }
}
