import { PlanForm } from '../../plan-form';

/** Form for editing a task. It requires a deadline, even if the task had none before. The start is optional. */
export class TaskForm extends PlanForm {
  override readonly needsStart = false;
  override readonly needsEnd: boolean = true;

  /** Proposes no deadline: when the user moves the start, the deadline must stay as agreed. */
  protected override endFor(): undefined {
    return undefined;
  }
}
