import { readPeriod } from '../../core/dates';
import { PlanForm } from '../plan-form';

/** Form of an existing event. */
export class EventForm extends PlanForm {
  protected override mayTakeDays(): boolean {
    return true;
  }

  /**
   * Keeps the duration by the clock: the event ends at the same hour even if daylight saving time begins or ends
   * meanwhile.
   */
  protected override endFor(start: Date): Date | undefined {
    const before = readPeriod(this.before.start, this.before.end);
    const minutes = clockMinutes(before.end) - clockMinutes(before.start);
    return this.needsEnd ? new Date(new Date(start).setMinutes(start.getMinutes() + minutes)) : undefined;
  }
}

function clockMinutes(time: Date): number {
  return time.getTime() / 60_000 - time.getTimezoneOffset();
}
