import { PlanForm } from '../../plan-form';

/** A task that was planned before. It may have lacked a deadline until now. */
export class TaskForm extends PlanForm {
  override readonly needsEnd = true;

  /** Nobody has agreed to another deadline. */
  protected override endFor(): undefined {
    return undefined;
  }
}
