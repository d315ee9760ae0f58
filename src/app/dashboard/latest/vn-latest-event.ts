/*
 * Shows one event as a card with its day, time, title and a link to its place. The period is read
 * from the event once and feeds both the date shown and the test for being over. A click on the
 * title hands the event to the Broadcaster, which leaves the dialog to whoever listens.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { PlannerEvent } from '../../../contract/planner';
import { PLANNER, appWith } from '../../core/apps';
import { Broadcaster } from '../../core/broadcaster';
import { dateParts, readPeriod, startOfDay } from '../../core/dates';
import { minutes } from '../../core/minutes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnIcon } from '../../ui/vn-icon';
import { VnPlaceLink } from '../../ui/vn-place-link';

/** Card of an event, with its day and time. */
@Component({
  selector: 'vn-latest-event',
  imports: [TranslatePipe, VnIcon, VnPlaceLink],
  template: `
    <span class="day" [class.over]="isOver()">
      @if (start(); as start) {
        {{ start.month }}
        <strong>{{ start.day }}</strong>
      } @else {
        <vn-icon [path]="icon" />
      }
    </span>
    <div>
      <button type="button" class="vn-plain name" [title]="event().title" (click)="open()">
        <span>{{ event().title || ('MISC.UNTITLED' | translate) }}</span>
      </button>
      {{ start()?.time }}
      <vn-place-link [of]="event()" />
    </div>
  `,
  styleUrls: ['./card.scss', './vn-latest-event.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLatestEvent {
  private readonly broadcaster = inject(Broadcaster);
  private readonly lang = inject(Translations).lang;
  private readonly now = minutes();

  readonly event = input.required<PlannerEvent>();

  private readonly period = computed(() => readPeriod(this.event().start, this.event().end));
  /**
   * Without a start the template shows the planner icon in place of the day.
   */
  protected readonly start = computed(() => dateParts(this.period().start, this.lang()));
  /** Whether the event is over. The list shows past events dimmed. */
  protected readonly isOver = computed(() => {
    const { start, end } = this.period();
    // Days count, not hours: at 15:00 an event that ended at 09:00 today is not over, one that
    // ended yesterday is.
    const today = startOfDay(this.now());
    // One time from today on is enough, so an event that began yesterday and ends tomorrow isn't
    // over. Invalid dates fail the comparison too, which is why a start is required first.
    return Boolean(this.start()) && ![start, end].some((time) => time.getTime() >= today);
  });
  protected readonly icon = appWith(PLANNER).icon;

  protected open(): void {
    this.broadcaster.broadcast('EVENT_DIALOG', this.event());
  }
}
