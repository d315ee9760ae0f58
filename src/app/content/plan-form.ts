import type { PlanValues } from '../core/plan-values';
import { Plan } from '../ui/plan/plan';

/** Form for editing an event or a task. Dates in the past are allowed, and fields that were empty may stay empty. */
export abstract class PlanForm extends Plan {
  override readonly needsTitle: boolean;
  override readonly needsDescription: boolean;
  override readonly needsStart: boolean;
  override readonly needsEnd: boolean;
  override readonly earliest = undefined;

  /**
   * `before` is the stored event or task. `values` contains the initial values of the fields: those of `before`, or
   * what the user left unsaved in an earlier form.
   */
  constructor(
    protected readonly before: PlanValues,
    values = before,
  ) {
    super(undefined, 'description');
    this.needsTitle = before.title.trim() !== '';
    this.needsDescription = before.description.trim() !== '';
    this.needsStart = before.start !== '';
    this.needsEnd = before.end !== '';
    this.goOnWith(values, 'description');
  }

  values(): PlanValues {
    return {
      title: this.title(),
      description: this.description(),
      // Don't convert unchanged times: an event from midnight to midnight in the user's time zone would become a
      // whole-day event, even if it was planned in another zone.
      ...(this.isMoved() ? this.times() : { start: this.before.start, end: this.before.end }),
    };
  }

  /** Whether the user has changed the start or the end. */
  private isMoved(): boolean {
    const [from, until] = this.read(this.before.start, this.before.end);
    return from?.getTime() !== this.from()?.getTime() || until?.getTime() !== this.until()?.getTime();
  }
}
