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
import { VnDateTime } from '../../ui/forms/vn-date-time';

/** A day that a table can be narrowed by, as `VnFilter` is for all else. */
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
  // The field inside has its own look, for forms.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFilterDay {
  readonly label = input.required<string>();
  /** "2026-03-05", or nothing. */
  readonly chosen = input.required<string>();
  /** Whoever takes it away finds it there again. */
  readonly isNeeded = input(false);
  /** No day after it can be picked. */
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
