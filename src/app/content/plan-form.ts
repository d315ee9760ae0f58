import { computed } from '@angular/core';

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
    ...this.times(),
  }));

  /** `words` are what somebody has made of it since. */
  constructor(
    protected readonly before: PlanWords,
    words = before,
  ) {
    super(undefined, 'description');
    this.needsTitle = before.title.trim() !== '';
    this.needsDescription = before.description.trim() !== '';
    this.needsStart = before.start !== '';
    this.needsEnd = before.end !== '';
    this.goOnWith(words, 'description');
  }
}
