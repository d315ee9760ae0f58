import { readPeriod } from '../../core/dates';
import { PlanForm } from '../plan-form';

/** An event that was planned before. */
export class EventForm extends PlanForm {
  protected override mayTakeDays(): boolean {
    return true;
  }

  /** It takes as long as before, and ends at the same hour when the clocks have changed meanwhile. */
  protected override endFor(start: Date): Date | undefined {
    const before = readPeriod(this.before.start, this.before.end);
    const minutes = clockMinutes(before.end) - clockMinutes(before.start);
    return this.needsEnd ? new Date(new Date(start).setMinutes(start.getMinutes() + minutes)) : undefined;
  }
}

function clockMinutes(time: Date): number {
  return time.getTime() / 60_000 - time.getTimezoneOffset();
}
