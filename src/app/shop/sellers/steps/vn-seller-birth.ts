/*
 * Picks the birth fields and the fiscal code of one person by prefix and translates the birthday
 * between its stored text and the date control. The text in the seller's fields is the only state:
 * `day` derives from it, and `setDay` writes it, which in turn updates `day`.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import { getDateString, readTime } from '../../../core/dates';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnCountryField } from '../../../ui/forms/vn-country-field';
import { VnDateTime } from '../../../ui/forms/vn-date-time';
import { VnField } from '../../../ui/forms/vn-field';
import type { PersonPrefix, SellerFields } from '../seller-values';
import { VnProvinceField } from './vn-province-field';

/** Fields for birthday, birthplace and fiscal code of a person, or of an organization's representative. */
@Component({
  selector: 'vn-seller-birth',
  imports: [TranslatePipe, VnControl, VnCountryField, VnDateTime, VnField, VnProvinceField],
  templateUrl: './vn-seller-birth.html',
  styleUrl: './steps.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerBirth {
  readonly fields = input.required<SellerFields>();
  readonly prefix = input.required<PersonPrefix>();

  /**
   * Holds signals, not values, so it is recomputed only for other `fields` or another `prefix`.
   */
  protected readonly birth = computed(() => {
    const [fields, prefix] = [this.fields(), this.prefix()];
    return {
      country: fields[`${prefix}birth_country`],
      date: fields[`${prefix}birth_date`],
      city: fields[`${prefix}birth_city`],
      province: fields[`${prefix}birth_province`],
      fiscalCode: fields[`${prefix}fiscal_code`],
    };
  });
  /**
   * Unlike `birth`, this reads the value of the date and so follows each change of it. An empty
   * text gives undefined, hence `readTime` never has to parse ''.
   */
  protected readonly day = computed(() => {
    const day = this.birth().date();
    return day ? readTime(day) : undefined;
  });

  /**
   * Counterpart of `day`: a cleared date is stored as '', which `day` turns back into undefined.
   */
  protected setDay(day?: Date): void {
    this.birth().date.set(day ? getDateString(day) : '');
  }
}
