import { readPeriod } from '../../core/dates';
import { PlanForm } from '../plan-form';

export class EventForm extends PlanForm {
  override readonly needsTitle = false;
  override readonly needsDescription = false;

  protected override mayTakeDays(): boolean {
    return true;
  }

  /**
   * Moves the end together with the start. An event from 22:00 to 6:00 that is moved to another date still ends at
   * 6:00, even if daylight saving time begins or ends that night.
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
