import { Directive, computed, inject, input } from '@angular/core';

import { formatDayTime, formatMoment, readTime } from '../../core/dates';
import { minutes } from '../../core/minutes';
import { Translations } from '../../startup/translations';

/** Shows when something was written, such as "yesterday, 2:30 PM". The tooltip has the full date. */
@Directive({
  selector: 'time[vnMoment]',
  host: { '[textContent]': 'short()', '[title]': 'full()' },
})
export class VnMoment {
  private readonly lang = inject(Translations).lang;
  private readonly now = minutes();

  /** Time as the service sends it, such as "2026-03-09 14:30:00" in the service's time zone. `readTime` parses it. */
  readonly vnMoment = input.required<string>();

  private readonly date = computed(() => readTime(this.vnMoment()));

  protected readonly short = computed(() => formatMoment(this.date(), this.lang(), this.now().getTime()));
  protected readonly full = computed(() => formatDayTime(this.date(), this.lang()));
}
