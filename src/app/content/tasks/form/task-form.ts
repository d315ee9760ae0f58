import { PlanForm } from '../../plan-form';

/** Form of an existing task. It requires a deadline, even if the task had none before; the start is optional. */
export class TaskForm extends PlanForm {
  override readonly needsStart = false;
  override readonly needsEnd: boolean = true;

  /** No default deadline: moving the start must not change what was agreed. */
  protected override endFor(): undefined {
    return undefined;
  }
}
