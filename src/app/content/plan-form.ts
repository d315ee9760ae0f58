import type { PlanWords } from '../core/plan-words';
import { Plan } from '../ui/plan/plan';

/** Form of an existing event or task. It may lie in the past, and fields that were empty before aren't required. */
export abstract class PlanForm extends Plan {
  override readonly needsTitle: boolean;
  override readonly needsDescription: boolean;
  override readonly needsStart: boolean;
  override readonly needsEnd: boolean;
  override readonly earliest = undefined;

  /** `before` is the stored state, `words` what the user has made of it so far. */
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

  words(): PlanWords {
    return {
      title: this.title(),
      description: this.description(),
      ...(this.isMoved() ? this.times() : { start: this.before.start, end: this.before.end }),
    };
  }

  /**
   * Whether the user has changed start or end. If not, both are saved as they were: a conversion could take midnight in
   * the user's time zone for the start of a whole day.
   */
  private isMoved(): boolean {
    const [from, until] = this.read(this.before.start, this.before.end);
    return from?.getTime() !== this.from()?.getTime() || until?.getTime() !== this.until()?.getTime();
  }
}
