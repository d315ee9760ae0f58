/*
 * Shows one required text input and passes what the user types to the parent in upper case through
 * a two-way model.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';

/** Field for a province code of two letters. */
@Component({
  selector: 'vn-province-field',
  imports: [TranslatePipe, VnControl, VnField],
  template: `
    <vn-field
      [label]="'INSIDE_PAGE.ORGANIZATIONS.ADD_INVOICE_DETAIL_PANEL.STATE_or_PROVINCE' | translate"
      [placeholder]="'PHRASE.LABEL_800' | translate"
    >
      <input
        required
        maxlength="2"
        autocapitalize="characters"
        spellcheck="false"
        [autocomplete]="autocomplete()"
        [vnControl]="province()"
        (vnControlChange)="province.set($event.toUpperCase())"
      />
    </vn-field>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProvinceField {
  readonly autocomplete = input<'address-level1' | 'off'>('off');
  /**
   * The template binds value and change separately, since a plain two-way binding would store the
   * text as typed. Entering "mi" sets "MI" here, and the parent and the input both receive that.
   */
  readonly province = model.required<string>();
}
