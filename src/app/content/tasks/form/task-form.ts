import { PlanForm } from '../../plan-form';

/** Form for editing a task. It requires a deadline, even if the task had none before. The start is optional. */
export class TaskForm extends PlanForm {
  override readonly needsStart = false;
  override readonly needsEnd: boolean = true;

  /** No default deadline: moving the start must not change what was agreed. */
  protected override endFor(): undefined {
    return undefined;
  }
}
