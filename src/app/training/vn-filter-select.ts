import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';

export interface FilterOption {
  readonly id: string;
  readonly title: string;
}

/** One thing that a table can be narrowed by, in the bar above it. */
@Component({
  selector: 'vn-filter-select',
  template: `
    <label [class.narrowed]="chosen() !== first()">
      <span>{{ name() }}</span>
      <select #select (change)="chosen.set(select.value)">
        @for (option of options(); track option.id) {
          <option [value]="option.id" [selected]="option.id === chosen()">{{ option.title }}</option>
        }
      </select>
    </label>
  `,
  styleUrl: './vn-filter-select.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFilterSelect {
  readonly name = input.required<string>();
  readonly options = input.required<readonly FilterOption[]>();
  /** What narrows nothing, or no more than at first. */
  readonly first = input('');
  readonly chosen = model.required<string>();
}
