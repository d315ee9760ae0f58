import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** One thing that a list can be narrowed by. */
export interface FilterOption {
  readonly id: string;
  readonly title: string;
  /** Of another kind than most. */
  readonly isOther?: boolean;
}

/** A choice above a list, with its name above what is chosen, both in the height of one control. */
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
  /** The id of one. */
  readonly chosen = input.required<string>();
  /** It leaves something out that was there at first. */
  readonly isNarrowed = input(false);
  readonly picked = output<string>();
}
