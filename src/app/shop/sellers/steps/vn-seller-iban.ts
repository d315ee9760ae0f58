import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import type { AddressPrefix, SellerFields } from '../seller-values';

/**
 * Field for the bank account of a seller. For a person it has its own heading, since the same step also asks for an
 * identity document.
 */
@Component({
  selector: 'vn-seller-iban',
  imports: [TranslatePipe, VnControl, VnField],
  template: `
    @if (!prefix()) {
      <h3>{{ 'PHRASE.LABEL_28' | translate }}</h3>
    }
    <vn-field class="wide" [label]="'MISC.IBAN' | translate">
      <input
        required
        autocomplete="off"
        autocapitalize="characters"
        spellcheck="false"
        [(vnControl)]="field().iban"
      />
    </vn-field>
  `,
  styleUrl: './steps.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerIban {
  readonly fields = input.required<SellerFields>();
  readonly prefix = input.required<AddressPrefix>();

  protected readonly field = computed(() => ({ iban: this.fields()[`${this.prefix()}iban`] }));
}
