import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

export interface FilterOption {
  readonly id: string;
  readonly title: string;
  /** Gives the option a darker background, for lists that mix two kinds of options. */
  readonly isOther?: boolean;
}

/** Filter of a list: a select that contains its label, above the value. */
@Component({
  selector: 'vn-filter',
  template: `
    <label [class.narrowed]="isNarrowed()">
      <span>{{ label() }}</span>
      <select #select (change)="picked.emit(select.value)">
        @for (option of options(); track option.id) {
          <option [value]="option.id" [selected]="option.id === chosen()" [class.other]="option.isOther">
            {{ option.title }}
          </option>
        }
      </select>
    </label>
  `,
  styleUrl: './vn-filter.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFilter {
  readonly label = input.required<string>();
  readonly options = input.required<readonly FilterOption[]>();
  /** `id` of the selected option. */
  readonly chosen = input.required<string>();
  /** Whether the selected option hides items that the list shows by default. The filter is then highlighted. */
  readonly isNarrowed = input(false);
  readonly picked = output<string>();
}
