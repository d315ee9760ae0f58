import { Directive, computed, inject, input } from '@angular/core';

import { formatDayTime, formatMoment, readTime } from '../../core/dates';
import { minutes } from '../../core/minutes';
import { Translations } from '../../startup/translations';

/** When something was written, in short; pointing at it tells it in full. */
@Directive({
  selector: 'time[vnMoment]',
  host: { '[textContent]': 'short()', '[title]': 'full()' },
})
export class VnMoment {
  private readonly lang = inject(Translations).lang;
  private readonly now = minutes();

  /** As the service writes it. */
  readonly vnMoment = input.required<string>();

  private readonly date = computed(() => readTime(this.vnMoment()));

  protected readonly short = computed(() => formatMoment(this.date(), this.lang(), this.now().getTime()));
  protected readonly full = computed(() => formatDayTime(this.date(), this.lang()));
}
