import type { PlanWords } from '../core/plan-words';
import { Plan } from '../ui/plan/plan';

/**
 * Form for editing an event or a task. Dates in the past are allowed, and fields that were empty before aren't
 * required.
 */
export abstract class PlanForm extends Plan {
  override readonly needsTitle: boolean;
  override readonly needsDescription: boolean;
  override readonly needsStart: boolean;
  override readonly needsEnd: boolean;
  override readonly earliest = undefined;

  /**
   * `before` is the stored state. `words` is the content with which the form starts, such as unsaved changes of the
   * user.
   */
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
   * Whether the user has changed the start or the end. If not, both are saved as they were. An event may last from
   * midnight to midnight in the user's time zone, but not in the one where it was planned: converting its times would
   * turn it into a whole-day event.
   */
  private isMoved(): boolean {
    const [from, until] = this.read(this.before.start, this.before.end);
    return from?.getTime() !== this.from()?.getTime() || until?.getTime() !== this.until()?.getTime();
  }
}
