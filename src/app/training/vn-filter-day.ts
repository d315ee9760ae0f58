import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  computed,
  input,
  output,
} from '@angular/core';

import { getDateString, readTime } from '../core/dates';
import { VnDateTime } from '../ui/forms/vn-date-time';

/** A day that a table can be narrowed by, as `VnFilter` is for all else. */
@Component({
  selector: 'vn-filter-day',
  imports: [VnDateTime],
  template: `
    <vn-date-time
      dayOnly
      clearable
      [label]="label()"
      [value]="day()"
      (dayChosen)="picked.emit($event ? written($event) : '')"
    />
  `,
  styleUrl: './vn-filter-day.scss',
  // The field inside has its own look, for forms.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFilterDay {
  readonly label = input.required<string>();
  /** "2026-03-05", or nothing. */
  readonly chosen = input.required<string>();
  readonly picked = output<string>();

  protected readonly day = computed(() => (this.chosen() ? readTime(this.chosen()) : undefined));
  protected readonly written = getDateString;
}
