/*
 * Wraps a required text input in a labelled field and binds it two ways to the parent's model. The
 * control directive runs the parent's predicate on the text, and the field gets one error text for
 * a missing value and one for an unfit one.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';
import { VnControl } from './vn-control';
import { VnField } from './vn-field';

/** Field for a URL. */
@Component({
  selector: 'vn-address-field',
  imports: [TranslatePipe, VnControl, VnField],
  template: `
    <vn-field
      [placeholder]="placeholder()"
      [label]="label()"
      [hint]="hint()"
      [errors]="{ missing: 'MORVIK.PHRASE.LABEL_42' | translate, unfit: unfit() | translate }"
    >
      <input
        required
        inputmode="url"
        autocomplete="off"
        autocapitalize="none"
        [fits]="fits()"
        [(vnControl)]="address"
      />
    </vn-field>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAddressField {
  readonly label = input.required<string>();
  readonly placeholder = input<string>();
  readonly hint = input('');
  /**
   * Also runs on an empty text, but a missing value is then reported first.
   */
  readonly fits = input.required<(text: string) => boolean>();
  /** Error text if `fits` returns `false` for the typed URL. */
  readonly unfit = input<TextKey>('PHRASE.NOT_VALID');
  /**
   * Follows each input, even while the text is unfit.
   */
  readonly address = model.required<string>();
}
