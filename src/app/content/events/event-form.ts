import { computed, linkedSignal } from '@angular/core';

import type { PlannerEvent } from '../../../contract/planner';
import { Plan } from '../../ui/plan/plan';
import { changesIn } from '../beside-others';
import { EventWords, eventWords } from './event-service';

/** An event that was planned before. It may be over, and what it never had is not asked for now. */
export class EventForm extends Plan {
  override readonly needsTitle: boolean;
  override readonly needsDescription: boolean;
  override readonly needsEnd: boolean;
  override readonly earliest = undefined;
  private readonly minutes: number;

  readonly words = computed<EventWords>(() => ({
    title: this.title(),
    descr: this.description(),
    start: this.from()?.toISOString() ?? '',
    end: this.until()?.toISOString() ?? '',
  }));
  /** What the form began with, or has saved last. */
  readonly before = linkedSignal(() => eventWords(this.event));
  readonly changes = computed(() => changesIn(this.before(), this.words()));

  constructor(
    private readonly event: PlannerEvent,
    unsaved?: Partial<EventWords>,
  ) {
    super(undefined, 'descr');
    const { title, descr, start, end } = this.before();
    this.needsTitle = title.trim() !== '';
    this.needsDescription = descr.trim() !== '';
    this.needsEnd = end !== '';
    this.minutes = clockMinutes(new Date(end)) - clockMinutes(new Date(start));
    this.goOnWith({ ...this.before(), ...unsaved }, 'descr');
  }

  /** It takes as long as before, and ends at the same hour when the clocks have changed meanwhile. */
  protected override endFor(start: Date): Date | undefined {
    return this.needsEnd
      ? new Date(new Date(start).setMinutes(start.getMinutes() + this.minutes))
      : undefined;
  }
}

const clockMinutes = (time: Date): number => time.getTime() / 60_000 - time.getTimezoneOffset();
