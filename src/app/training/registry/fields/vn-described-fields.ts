import { ChangeDetectionStrategy, Component, booleanAttribute, input, model } from '@angular/core';

import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';

/** A form field that the service defines. */
export interface DescribedField {
  readonly key: string;
  readonly label: string;
  /** Options of a select field. Without options, the field takes text. */
  readonly options?: readonly { readonly value: string; readonly label: string }[];
  readonly required?: boolean;
  readonly isFixed?: boolean;
}

/** Renders form fields that the service defines. The same form may also have fields that the client defines. */
@Component({
  selector: 'vn-described-fields',
  imports: [VnControl, VnField],
  template: `
    @for (field of fields(); track field.key) {
      @let value = values()[field.key] ?? '';
      <vn-field [label]="field.label">
        @if (field.options) {
          <select
            [attr.autofocus]="autofocus() && $first ? '' : null"
            [required]="field.required ?? false"
            [disabled]="field.isFixed ?? false"
            [vnControl]="value"
            (vnControlChange)="change(field, $event)"
          >
            <option value=""></option>
            @for (option of field.options; track option.value) {
              <option [value]="option.value">{{ option.label }}</option>
            }
          </select>
        } @else {
          <input
            [attr.autofocus]="autofocus() && $first ? '' : null"
            autocomplete="off"
            [required]="field.required ?? false"
            [disabled]="field.isFixed ?? false"
            [vnControl]="value"
            (vnControlChange)="change(field, $event)"
          />
        }
      </vn-field>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDescribedFields {
  /** Moves the focus to the first field when a dialog opens. */
  readonly autofocus = input(false, { transform: booleanAttribute });
  readonly fields = input.required<readonly DescribedField[]>();
  /** Values by the `key` of their field. */
  readonly values = model.required<Readonly<Partial<Record<string, string>>>>();

  protected change({ key }: DescribedField, value: string): void {
    this.values.update((values) => ({ ...values, [key]: value }));
  }
}
