/*
 * Shows the events of one day and reports what the user does through outputs. It doesn't close
 * itself: Escape only emits `closed`, and the parent has to remove the list.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  input,
  output,
} from '@angular/core';

import { formatDay } from '../../core/dates';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { Entry, timesOf } from './entries';

/** List of all events of a day. It scrolls into view when it opens. */
@Component({
  selector: 'vn-day-entries',
  imports: [TranslatePipe],
  templateUrl: './vn-day-entries.html',
  styleUrl: './vn-day-entries.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'row', '(keydown.escape)': 'closed.emit()' },
})
export class VnDayEntries {
  private readonly lang = inject(Translations).lang;

  readonly date = input.required<Date>();
  readonly entries = input.required<Entry[]>();
  readonly mayAdd = input.required<boolean>();
  readonly created = output<Date>();
  readonly opened = output<Entry>();
  readonly closed = output();

  /**
   * Reads the language as a signal, so the heading changes with it as well as with the date.
   */
  protected readonly heading = computed(() => formatDay(this.date(), this.lang()));

  constructor() {
    const host: HTMLElement = inject(ElementRef).nativeElement;
    // Waits for the first rendering, since the list has no height before its events are drawn.
    // With "nearest", the page scrolls no further than needed, and not at all if the list is
    // already in view.
    afterNextRender(() => host.scrollIntoView({ block: 'nearest' }));
  }

  protected times(entry: Entry): string {
    return timesOf(entry, this.lang());
  }
}
