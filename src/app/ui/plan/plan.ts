import { linkedSignal, signal } from '@angular/core';

import { isTime, readPeriod, readTime, startOfDay, toIsoText, writePeriod } from '../../core/dates';
import type { Extradata } from '../../stores/message-service';

/** Form data that tasks and events have in common. */
export abstract class Plan {
  readonly title = signal('');
  readonly description = signal('');
  readonly needsTitle: boolean = true;
  readonly needsDescription: boolean = true;
  readonly needsStart: boolean = true;
  readonly needsEnd: boolean = true;
  /** Earliest allowed start. A new task or event can't begin before today; for an existing one there is no limit. */
  readonly earliest: Date | undefined = new Date(startOfDay(new Date()));
  readonly from = signal<Date | undefined>(new Date(new Date().setSeconds(0, 0)));
  private readonly proposedEnd = linkedSignal<Date | undefined, Date | undefined>({
    source: this.from,
    // Keep the proposed end while the user is still typing the start, which is `undefined` until it is complete.
    computation: (start, before) => (start ? this.endFor(start) : before?.value),
  });
  /** The end follows the start until the user sets another one. */
  readonly until = linkedSignal<Date | undefined, Date | undefined>({
    source: this.proposedEnd,
    computation: (proposed, before) => (!before || before.value === before.source ? proposed : before.value),
  });

  constructor(kept: Extradata | undefined, descriptionField: string) {
    if (kept) {
      this.goOnWith(kept, descriptionField);
    }
  }

  protected abstract endFor(start: Date): Date | undefined;

  /** Whether a start and an end without a time are allowed. Events can be all-day, tasks always have a time. */
  protected mayTakeDays(): boolean {
    return false;
  }

  /**
   * Start and end as ISO 8601 times in UTC, `''` for a missing one. Whole days begin and end at midnight in the
   * service's time zone.
   */
  protected times(): Record<'start' | 'end', string> {
    const [from, until] = [this.from(), this.until()];
    return this.mayTakeDays() ? writePeriod(from, until) : { start: toIsoText(from), end: toIsoText(until) };
  }

  protected read(start: string, end: string): (Date | undefined)[] {
    const times = this.mayTakeDays()
      ? readPeriod(start, end)
      : { start: readTime(start), end: readTime(end) };
    return [times.start, times.end].map((time) => (isTime(time) ? time : undefined));
  }

  protected goOnWith(kept: Readonly<Record<string, unknown>>, descriptionField: string): void {
    this.title.set(String(kept['title'] ?? ''));
    this.description.set(String(kept[descriptionField] ?? ''));
    const [from, end] = this.read(String(kept['start'] ?? ''), String(kept['end'] ?? ''));
    this.from.set(from);
    // An end that the user never set keeps following the start.
    if (end?.getTime() !== this.until()?.getTime()) {
      this.until.set(end);
    }
  }

  moveTo(start: Date): void {
    this.from.set(start);
    this.until.set(this.proposedEnd());
  }

  isComplete(): boolean {
    const start = this.from();
    const end = this.until();
    const hasTimes = start && end && end >= start && !(this.earliest && start < this.earliest);
    return Boolean(this.title().trim() && this.description().trim() && hasTimes);
  }

  isEmpty(): boolean {
    return !this.title() && !this.description();
  }
}
