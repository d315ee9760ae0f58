/*
 * Creates or edits a template in a form, depending on whether `template` is set. `Editing` holds
 * the form's values and calls `TaskTemplateSrv` to find, change or create the template. The
 * choices, the example dates and the check of the deadline are computed from these values, so they
 * follow each `write`. Dates are shown by the clock of the template's time zone but stored in UTC.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import type { SavedTemplate } from '../../../../contract/tasks';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { CreateData } from '../../../core/create-data';
import { formatDayTime, formatTime, startOfDay, timeIn, toIsoText } from '../../../core/dates';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnDateTime } from '../../../ui/forms/vn-date-time';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnField } from '../../../ui/forms/vn-field';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { Repeats, formatCount, formatStep, steps } from './rhythm';
import { TaskTemplateSrv } from './task-template-srv';
import { TemplateValues, firstTask, newValues, startIn, templateLabels, valuesOf } from './template-values';
import { VnTemplatePeople } from './vn-template-people';
import { VnTimeZone } from './vn-time-zone';

/** Dialog for a template of recurring tasks: what is to be done, when, and by whom. */
@Component({
  selector: 'vn-task-template',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnControl,
    VnDateTime,
    VnDialog,
    VnEditing,
    VnField,
    VnTemplatePeople,
    VnTimeZone,
  ],
  templateUrl: './vn-task-template.html',
  styleUrls: ['./template-section.scss', './vn-task-template.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskTemplate {
  private readonly lang = inject(Translations).lang;
  private readonly openBox = inject(BoxSyncService).value;
  private readonly taskTemplateSrv = inject(TaskTemplateSrv);
  /**
   * Created once per dialog. Calling `newValues` each time would give a different `start_on`, as
   * it contains the current time.
   */
  private readonly empty = newValues();

  readonly data = input<CreateData>();
  /** The template to edit. Absent: the dialog creates a new one. */
  readonly template = input<SavedTemplate>();
  readonly closed = output<unknown>();

  private readonly people = viewChild.required(VnTemplatePeople);
  /**
   * The box of an existing template wins, then the parent in `data`, then the open box. `||` also
   * skips an empty or zero parent. If neither of the first two is given, a box must be open.
   */
  protected readonly boxId = computed(() =>
    Number(this.template()?.box_id ?? (this.data()?.parent || this.openBox()!.objid)),
  );

  protected readonly editing = new Editing<TemplateValues, SavedTemplate | undefined>({
    // A new template is told apart by its box, for example `task template in 7`, and an existing
    // one by its id, `task template 5`.
    key: (template) => `task template ${template?.id ?? `in ${this.boxId()}`}`,
    record: this.template,
    values: (template) => (template ? valuesOf(template) : this.empty),
    name: ({ name }) => name,
    labels: templateLabels,
    find: (template) => this.taskTemplateSrv.find(template),
    // The service expects the template first, `Editing` passes it last.
    change: (before, after, template) => this.taskTemplateSrv.change(template, before, after),
    create: () => this.taskTemplateSrv.creation(this.boxId()),
    // The required view child can't be read before the view exists, so it is only accessed when
    // this function is called.
    isComplete: () => this.people().checkGroups(),
  });
  protected readonly values = this.editing.values;

  /**
   * The values are text, like `repeat_every` in the form. A rhythm without an entry in `steps`
   * offers no choices.
   */
  protected readonly steps = computed(() =>
    (steps[this.values().repeats as Repeats] ?? []).map((step) => ({
      value: String(step),
      label: formatStep(this.values().repeats, step, this.lang()),
    })),
  );
  /**
   * Determined when the dialog opens; it doesn't move on at midnight.
   */
  protected readonly today = new Date(startOfDay(new Date()));
  protected readonly day = computed(() => dayOf(this.values()));
  protected readonly storedDay = computed(() => dayOf(this.editing.before()));
  /**
   * A task starts on the day after its creation at the earliest, but may end on the day it starts,
   * hence 1 and 0.
   */
  protected readonly days = computed(() => ({ start: this.counted(1, 31), end: this.counted(0, 31) }));
  /**
   * The index is the hour. The date is arbitrary, but on a day when clocks skip an hour, two
   * entries would read the same.
   */
  protected readonly hours = computed(() =>
    Array.from({ length: 24 }, (_, hour) => formatTime(new Date(2021, 0, 1, hour), this.lang())),
  );
  private readonly first = computed(() => firstTask(this.values()));
  protected readonly isPossible = computed(() => this.first().isPossible);
  /**
   * Start and end of the first task, as an example. Absent if the task is repeated on a weekday, since the service then
   * chooses the first date.
   */
  protected readonly example = computed(() => {
    const { start, end } = this.first();
    return this.values().repeats === 'WEEKDAYS'
      ? undefined
      : { start: this.told(start), end: this.told(end) };
  });

  /**
   * Fields for the start and the deadline of each task. The start is counted in days from its creation, the deadline
   * from its start.
   */
  protected readonly limits = [
    {
      time: 'start',
      day: 'task_start_day',
      hour: 'task_start_hour',
      fits: () => true,
      label: 'MISC.TASK_STARTS_AFTER',
      hint: 'MISC.TASK_STARTS_HINT',
      example: 'MISC.EXAMPLE_START',
    },
    {
      time: 'end',
      day: 'task_end_day',
      hour: 'task_end_hour',
      // Only the deadline can fail to fit: with 0 days, its hour must be later than that of the
      // start.
      fits: () => this.isPossible(),
      label: 'MISC.TASK_DUE_AFTER',
      hint: 'MISC.TASK_DUE_HINT',
      example: 'MISC.EXAMPLE_END',
    },
  ] as const;

  protected repeat(repeats: string): void {
    // Both fields change together, because `repeat_every` holds a weekday for `WEEKDAYS` and a
    // number otherwise. A leftover `monday` would become `NaN` when the service converts it for
    // sending.
    this.editing.write({ repeats, repeat_every: repeats === 'WEEKDAYS' ? 'monday' : '1' });
  }

  /** Changes the day from which the repetitions are counted, but not the time of day. */
  protected countFrom(day: Date | undefined): void {
    const { timezone } = this.values();
    // The time of day comes from the stored start, or from that of a new template, since the
    // current `start_on` may be empty.
    const time = startIn({ timezone, start_on: this.editing.before().start_on || this.empty.start_on });
    // Year, month and day are set in one call, so no invalid date such as 31 February arises in
    // between. `setFullYear` returns a timestamp, hence the new `Date`.
    const from = day && new Date(time.setFullYear(day.getFullYear(), day.getMonth(), day.getDate()));
    this.editing.write({ start_on: toIsoText(from && timeIn(timezone, from)) });
  }

  /** Changes the time zone. The start keeps its day and time of day, which now refer to the new zone. */
  protected moveTo(timezone: string): void {
    const { start_on } = this.values();
    // `startIn` must still read the old zone, so this comes before `write`. For example, 9:00 in
    // Rome on 10 July is 07:00 UTC; after moving to New York, 9:00 is 13:00 UTC.
    const from = start_on && toIsoText(timeIn(timezone, startIn(this.values())));
    this.editing.write({ timezone, start_on: from });
  }

  private counted(from: number, to: number) {
    // Both limits are included: from 0 to 31 there are 32 choices.
    return Array.from({ length: to - from + 1 }, (_, index) => ({
      value: String(from + index),
      label: formatCount(from + index, 'day', this.lang()),
    }));
  }

  private told(time: Date): string {
    return formatDayTime(time, this.lang());
  }
}

/**
 * An empty start has to be caught here, because `startIn` would take the current time instead.
 */
const dayOf = (values: TemplateValues): Date | undefined =>
  values.start_on ? new Date(startOfDay(startIn(values))) : undefined;
