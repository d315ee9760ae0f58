import type { PlanWords } from '../core/plan-words';
import { Plan } from '../ui/plan/plan';

/** Something that was planned before. It may be over, and what it never had is not asked for now. */
export abstract class PlanForm extends Plan {
  override readonly needsTitle: boolean;
  override readonly needsDescription: boolean;
  override readonly needsStart: boolean;
  override readonly needsEnd: boolean;
  override readonly earliest = undefined;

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

  words(): PlanWords {
    return {
      title: this.title(),
      description: this.description(),
      ...(this.isMoved() ? this.times() : { start: this.before.start, end: this.before.end }),
    };
  }

  /** What nobody has moved goes back as it came: midnight here may be any hour where it was planned. */
  private isMoved(): boolean {
    const [from, until] = this.read(this.before.start, this.before.end);
    return from?.getTime() !== this.from()?.getTime() || until?.getTime() !== this.until()?.getTime();
  }
}
