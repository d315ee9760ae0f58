import { computed, linkedSignal } from '@angular/core';

import { besideOthers, changesIn } from '../core/beside-others';
import { readTime } from '../core/dates';
import { Plan } from '../ui/plan/plan';

/** What a plan says, with its times as the service wants to be told of them. Those that it lacks are ''. */
export type PlanWords = Record<'title' | 'description' | 'start' | 'end', string>;

/** As the service tells of it. */
export const planWords = (title: string, description: string, start: string, end: string): PlanWords => ({
  title,
  description,
  start: start && readTime(start).toISOString(),
  end: end && readTime(end).toISOString(),
});

/** What to save of a plan that others may have changed since it was read. */
export function planBesideOthers(before: PlanWords, after: PlanWords, now: PlanWords): PlanWords {
  // One of them alone, beside the other that somebody has moved, might end before it starts.
  const { start, end } = after.start === before.start && after.end === before.end ? now : after;
  return { ...besideOthers(before, after, now), start, end };
}

/** Something that was planned before. It may be over, and what it never had is not asked for now. */
export abstract class PlanForm extends Plan {
  override readonly needsTitle: boolean;
  override readonly needsDescription: boolean;
  override readonly needsStart: boolean;
  override readonly needsEnd: boolean;
  override readonly earliest = undefined;

  readonly words = computed<PlanWords>(() => ({
    title: this.title(),
    description: this.description(),
    start: this.from()?.toISOString() ?? '',
    end: this.until()?.toISOString() ?? '',
  }));
  /** What the form began with, or has saved last. */
  readonly before = linkedSignal(() => this.read);
  readonly changes = computed(() => changesIn(this.before(), this.words()));

  constructor(
    protected readonly read: PlanWords,
    unsaved?: Partial<PlanWords>,
  ) {
    super(undefined, 'description');
    this.needsTitle = read.title.trim() !== '';
    this.needsDescription = read.description.trim() !== '';
    this.needsStart = read.start !== '';
    this.needsEnd = read.end !== '';
    this.goOnWith({ ...read, ...unsaved }, 'description');
  }
}
