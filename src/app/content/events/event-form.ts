import { PlanForm } from '../plan-form';

/** An event that was planned before. */
export class EventForm extends PlanForm {
  /** It takes as long as before, and ends at the same hour when the clocks have changed meanwhile. */
  protected override endFor(start: Date): Date | undefined {
    const minutes = clockMinutes(this.before.end) - clockMinutes(this.before.start);
    return this.needsEnd ? new Date(new Date(start).setMinutes(start.getMinutes() + minutes)) : undefined;
  }
}

function clockMinutes(text: string): number {
  const time = new Date(text);
  return time.getTime() / 60_000 - time.getTimezoneOffset();
}
