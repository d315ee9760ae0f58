import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  computed,
  input,
  output,
  signal,
} from '@angular/core';

import { getDateString, readTime } from '../../core/dates';
import { VnDateTime } from '../forms/vn-date-time';

/** Filter of a table by day, in the style of `VnFilter`. */
@Component({
  selector: 'vn-filter-day',
  imports: [VnDateTime],
  template: `
    <vn-date-time
      dayOnly
      [clearable]="!isNeeded()"
      [label]="label()"
      [max]="latest()"
      [past]="!!latest()"
      [value]="day()"
      (dayChosen)="pick($event)"
    />
  `,
  styleUrl: './vn-filter-day.scss',
  // Scoped styles would not reach the date field inside, which has to look like the other filters.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFilterDay {
  readonly label = input.required<string>();
  /** Selected day, such as "2026-03-05", or `''` if none is selected. */
  readonly chosen = input.required<string>();
  /** Whether a day has to be selected. If the user clears the field, the previous day returns. */
  readonly isNeeded = input(false);
  /** Last day that can be selected. */
  readonly latest = input<Date>();
  readonly picked = output<string>();

  private readonly again = signal({});
  protected readonly day = computed(() => {
    this.again();
    return this.chosen() ? readTime(this.chosen()) : undefined;
  });

  protected pick(day?: Date): void {
    if (day || !this.isNeeded()) {
      this.picked.emit(day ? getDateString(day) : '');
    } else {
      this.again.set({});
    }
  }
}
