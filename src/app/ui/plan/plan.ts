import { linkedSignal, signal } from '@angular/core';

import { readTime, startOfDay } from '../../core/dates';
import type { Extradata } from '../../stores/message-service';

/** What tasks and events have in common: what it is, and when. */
export abstract class Plan {
  readonly title = signal('');
  readonly description = signal('');
  readonly needsTitle: boolean = true;
  readonly needsDescription: boolean = true;
  readonly needsStart: boolean = true;
  readonly needsEnd: boolean = true;
  /** Nothing is planned for the past. */
  readonly earliest: Date | undefined = new Date(startOfDay(new Date()));
  readonly from = signal<Date | undefined>(new Date(new Date().setSeconds(0, 0)));
  private readonly proposedEnd = linkedSignal<Date | undefined, Date | undefined>({
    source: this.from,
    // While the start is being typed, there is none.
    computation: (start, before) => (start ? this.endFor(start) : before?.value),
  });
  /** Follows the start until somebody chooses another one. */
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

  protected goOnWith(kept: Readonly<Record<string, unknown>>, descriptionField: string): void {
    this.title.set(String(kept['title'] ?? ''));
    this.description.set(String(kept[descriptionField] ?? ''));
    this.from.set(dateFrom(kept['start']));
    const end = dateFrom(kept['end']);
    // One that nobody chose goes on following.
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

function dateFrom(text: unknown): Date | undefined {
  return text ? readTime(String(text)) : undefined;
}
