/*
 * Adds to `Plan` what is particular to an event: its default length and the fields of its request.
 */
import type { Extradata } from '../../../stores/message-service';
import { Plan } from '../../../ui/plan/plan';
import { VnPlan } from '../../../ui/plan/vn-plan';
import type { Attachment } from '../attachment';

/** An event that is attached to a message. */
export class PlannedEvent extends Plan implements Attachment {
  readonly editor = VnPlan;
  readonly extracontent = 'planner';

  constructor(kept?: Extradata) {
    // The description is restored from the key under which `extradata()` writes it.
    super(kept, 'descr');
  }

  protected override mayTakeDays(): boolean {
    return true;
  }

  /** By default an event lasts one hour. */
  protected override endFor(start: Date): Date {
    // An hour in milliseconds, so a start at 23:00 ends at midnight on the next day.
    return new Date(start.getTime() + 3_600_000);
  }

  extradata(): Extradata {
    return {
      type: 'planner',
      content: this.extracontent,
      title: this.title(),
      descr: this.description(),
      ...this.times(),
    };
  }
}
