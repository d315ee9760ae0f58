import { PlanForm } from '../../plan-form';

/** A task that was planned before. It has a deadline, even if it lacked one until now; when it starts may stay open. */
export class TaskForm extends PlanForm {
  override readonly needsStart = false;
  override readonly needsEnd: boolean = true;

  /** Nobody has agreed to another deadline. */
  protected override endFor(): undefined {
    return undefined;
  }
}
