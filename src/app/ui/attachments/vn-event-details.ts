/*
 * Lists when an event starts and ends, followed by its description. The description is
 * interpolated as text, so any markup in it is displayed literally.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { PlannerEvent } from '../../../contract/planner';
import { formatDayTime, readPeriod } from '../../core/dates';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';

/** Times and description of a calendar event. */
@Component({
  selector: 'vn-event-details',
  imports: [TranslatePipe],
  template: `
    @for (time of times(); track time.label) {
      @if (time.at) {
        <p>
          <strong>{{ time.label | translate }}</strong> {{ time.at }}
        </p>
      }
    }
    @if (event().descr) {
      <p class="description">{{ event().descr }}</p>
    }
  `,
  styleUrl: './vn-event-details.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEventDetails {
  private readonly translations = inject(Translations);

  readonly event = input.required<Pick<PlannerEvent, 'descr' | 'start' | 'end'>>();

  /**
   * Both entries are always present, and the template leaves out those with an empty `at`. An
   * event whose end formats to an empty text therefore shows only its start. The labels differ, as
   * `track` needs distinct keys.
   */
  protected readonly times = computed(() => {
    const { start, end } = readPeriod(this.event().start, this.event().end);
    const lang = this.translations.lang();
    return [
      { label: 'PHRASE.STARTS_ON', at: formatDayTime(start, lang) },
      { label: 'PHRASE.ENDS_ON', at: formatDayTime(end, lang) },
    ] as const;
  });
}
