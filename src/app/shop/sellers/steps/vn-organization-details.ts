/*
 * Gives the template the seller's organization fields, a sorted country list and two flags that
 * tell which tax number is still required. All three computed values follow their signals, so the
 * list is rebuilt when the language changes and the flags when the user edits either number.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { EU_COUNTRY_CODES } from '../../../ui/forms/vat-number';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { VnVatField } from '../../../ui/forms/vn-vat-field';
import type { SellerFields } from '../seller-values';

/** Fields for the type, contact data and tax numbers of an organization. */
@Component({
  selector: 'vn-organization-details',
  imports: [TranslatePipe, VnControl, VnField, VnVatField],
  templateUrl: './vn-organization-details.html',
  styleUrl: './steps.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrganizationDetails {
  private readonly lang = inject(Translations).lang;

  readonly fields = input.required<SellerFields>();

  protected readonly countries = computed(() => {
    const names = new Intl.DisplayNames(this.lang(), { type: 'region' });
    // `map` returns a new array, so sorting in place leaves the shared EU_COUNTRY_CODES untouched.
    // `of` falls back to the code itself for a region without a name.
    return EU_COUNTRY_CODES.map((code) => ({ code, name: names.of(code)! })).sort((one, other) =>
      one.name.localeCompare(other.name, this.lang()),
    );
  });
  /** Either the VAT number or the fiscal code is required. */
  protected readonly needsNumber = computed(() => !this.fields().org_fiscal_code().trim());
  /**
   * Spaces count as empty. With both numbers blank both flags are true; filling in one lifts the
   * requirement from the other.
   */
  protected readonly needsFiscalCode = computed(() => !this.fields().org_vat().trim());
}
