/*
 * Turns a planner event into a line with a day badge, a name and a text that begins with the time.
 * The values are computed from the `event` input and the current language, then handed to
 * `VnListed`, which does the layout. Since `address` is `true`, the name becomes a button, and its
 * click comes back through `opened` to `open()`, which broadcasts the event.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { PlannerEvent } from '../../../contract/planner';
import { PLANNER, appWith } from '../../core/apps';
import { Broadcaster } from '../../core/broadcaster';
import { dateParts, readPeriod } from '../../core/dates';
import { Translations } from '../../startup/translations';
import { VnIcon } from '../../ui/vn-icon';
import { firstCharacters, shortenTo } from './cut';
import { VnListed } from './vn-listed';

/** Line of an event, with its day and time. */
@Component({
  selector: 'vn-listed-event',
  imports: [VnIcon, VnListed],
  template: `
    <vn-listed [name]="name()" [details]="[text()]" [address]="true" (opened)="open()">
      <span lead class="day">
        @if (start(); as start) {
          <strong>{{ start.day }}</strong>
          {{ start.month }}
        } @else {
          <vn-icon [path]="icon" />
        }
      </span>
    </vn-listed>
  `,
  styles: `
    .day {
      display: grid;
      flex: none;
      place-content: center;
      justify-items: center;
      width: 2.5rem;
      height: 2.5rem;
      border-radius: var(--mat-sys-corner-small);
      font: var(--mat-sys-label-small);
      line-height: 0.875rem;
      color: var(--mat-sys-primary);
      text-transform: uppercase;
      background: var(--vn-brand-mist);
    }

    strong {
      font: var(--mat-sys-title-medium);
      font-weight: 600;
      line-height: 1.25rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListedEvent {
  private readonly broadcaster = inject(Broadcaster);
  private readonly translations = inject(Translations);

  readonly event = input.required<PlannerEvent>();

  /**
   * May be empty: the template then draws the planner icon instead of day and month, and `text`
   * leaves out the time.
   */
  protected readonly start = computed(() => {
    const { start, end } = this.event();
    return dateParts(readPeriod(start, end).start, this.translations.lang());
  });
  /**
   * `||` replaces an empty title too. The whole name remains as tooltip and for screen readers.
   */
  protected readonly name = computed(() => {
    const whole = this.event().title || this.translations.get('MISC.UNTITLED');
    return { whole, shown: shortenTo(whole, 30) };
  });
  protected readonly text = computed(() => {
    const { descr } = this.event();
    // Drops whichever part is empty, so no stray space remains: "10:00" and "Lunch" give "10:00
    // Lunch", without a time just "Lunch". If both are empty, `VnListed` skips the detail.
    const withTime = (text: string) => [this.start()?.time, text].filter(Boolean).join(' ');
    // The description is cut before the time is added, so the time doesn't count towards the 40
    // characters.
    return { whole: withTime(descr), shown: withTime(firstCharacters(descr, 40)) };
  });
  protected readonly icon = appWith(PLANNER).icon;

  protected open(): void {
    this.broadcaster.broadcast('EVENT_DIALOG', this.event());
  }
}
