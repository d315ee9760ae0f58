import { computed, linkedSignal } from '@angular/core';

import { changesIn } from '../core/beside-others';
import type { PlanWords } from '../core/plan-words';
import { Plan } from '../ui/plan/plan';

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
