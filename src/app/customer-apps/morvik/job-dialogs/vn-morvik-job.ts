/*
 * Runs the dialog around one `Editing` object. The kind of the task picks a form from `JOB_FORMS`,
 * and that form decides the type, the heading, the operations offered and whether the job has a
 * single time. On init, the record is requested if the task has an id, along with the options of
 * the three selects. Loaded values or first values then fill the fields, and `JobWriting` sends
 * what was changed, created or removed.
 */
import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';

import type { MorvikJobInfo, MorvikUnnamedJob } from '../../../../contract/morvik';
import { BoxSyncService } from '../../../core/box-sync-service';
import { readTime, toIsoText, toMinute } from '../../../core/dates';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { backgroundSending } from '../../../ui/dialogs/background-sending';
import { VnDeleteQuestion } from '../../../ui/dialogs/vn-delete-question';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { IgnoreMouseWheel } from '../../../ui/forms/ignore-mouse-wheel';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnDateTime } from '../../../ui/forms/vn-date-time';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnField } from '../../../ui/forms/vn-field';
import { VnTick } from '../../../ui/forms/vn-tick';
import { ToasterService } from '../../../ui/toaster-service';
import { VnLoading } from '../../../ui/vn-loading';
import { formatLength } from '../job-times';
import type { JobTask, ListedJob } from '../morvik-edit-detail-ctrl';
import type { MorvikSrv, NewJob } from '../morvik-srv';
import { JOB_FORMS } from './job-forms';
import { jobLabels } from './job-labels';
import { JobTime, JobValues, jobRecord, newValues, valuesOf, withNames, withTime } from './job-values';
import { JobWriting } from './job-writing';
import { Choice, VnJobChoice } from './vn-job-choice';
import { VnJobExtra } from './vn-job-extra';

/** An existing job. `info` is its record when the dialog opened, or `undefined` if this dialog has created the job. */
interface KnownJob {
  /**
   * A promise, so that a change can wait for the id. For a loaded record it resolves at once.
   */
  readonly id: () => Promise<string>;
  readonly info?: MorvikJobInfo;
}

/** Dialog that creates, changes or removes a job. */
@Component({
  selector: 'vn-morvik-job',
  imports: [
    IgnoreMouseWheel,
    TranslatePipe,
    VnControl,
    VnDateTime,
    VnDeleteQuestion,
    VnDialog,
    VnEditing,
    VnField,
    VnJobChoice,
    VnJobExtra,
    VnLoading,
    VnTick,
  ],
  templateUrl: './vn-morvik-job.html',
  styleUrl: './vn-morvik-job.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikJob implements OnInit {
  /**
   * Needs a selected box when the dialog is created. The id is read once, so the key of the input
   * keeps naming this box.
   */
  private readonly box = inject(BoxSyncService).value()!.objid;
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly writing = inject(JobWriting);

  readonly task = input.required<JobTask>();
  /** The job as the list shows it that the dialog was opened from. */
  readonly listed = input<ListedJob>();
  /** Sends requests for the box in which the dialog was opened. */
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();

  protected readonly form = computed(() => JOB_FORMS[this.task().kind]);
  /**
   * Tasks for a new job have no `id` property. The result is then `undefined`, so no record is
   * requested and the heading has no number.
   */
  protected readonly id = computed(() => {
    const task = this.task();
    return 'id' in task ? task.id : undefined;
  });
  /** The existing job. Stays empty in the dialog for a new one. */
  protected readonly record = new Loading<MorvikJobInfo>();
  /**
   * Combines the loaded record with the job from the list through `withNames`, in a copy that
   * leaves the answer of `record` as it is. It is `undefined` until the record has loaded.
   */
  private readonly info = computed(() => {
    const info = this.record.answer();
    return info && { ...info, data: withNames(info.data, this.listed()) };
  });
  protected readonly job = computed(() => this.info()?.data);
  /**
   * Follows the loaded record, not the operation currently selected in the form. Without a record,
   * the form gets an empty operation id. `newJob` determines the type from the entered values
   * instead.
   */
  private readonly type = computed(() => this.form().type(this.job() ?? { operation_id: '' }));
  protected readonly isMoment = computed(() => this.form().isMoment(this.type()));
  protected readonly length = computed(() => this.form().length(this.type()));

  protected readonly editing = new Editing<JobValues, KnownJob | undefined>({
    // Contains the box and the whole task, so input for another job or another box gets a
    // different key.
    key: () => `Morvik job in ${this.box}: ${JSON.stringify(this.task())}`,
    // Stays `undefined` for a new job, since `ngOnInit` then never asks for a record.
    record: () => {
      const info = this.record.answer();
      return info && { info, id: () => Promise.resolve(info.data.id) };
    },
    // A job that this dialog has created has no `info`, so it starts from the same values as a new
    // one.
    values: (job) => (job?.info ? valuesOf(job.info) : this.firstValues()),
    name: () => this.name(),
    // A job with a single time has no label for its end: `false` replaces the text.
    labels: () => (this.isMoment() ? { ...jobLabels, end_time: false } : jobLabels),
    notice: (isNew) => (isNew ? 'MORVIK.CREATED' : 'MORVIK.SAVED'),
    // Waits for the id before anything is sent, which matters if the job has only just been
    // created here.
    change: async (before, after, job) =>
      this.writing.change(await job.id(), before, after, this.form(), this.morvik()),
    create: () => this.writing.creation(this.morvik(), (values) => this.newJob(values)),
  });

  /**
   * The order counts: `ngOnInit` and `newJob` access these entries by position. `as const` keeps
   * the field names literal, so they can index `JobValues`.
   */
  protected readonly choices = [
    { field: 'station_id', label: 'MORVIK.PHRASE.LABEL_6', from: new Loading<readonly Choice[]>() },
    { field: 'user_id', label: 'MORVIK.PHRASE.LABEL_2', from: new Loading<readonly Choice[]>() },
    { field: 'operation_id', label: 'MORVIK.PHRASE.LABEL_7', from: new Loading<readonly Choice[]>() },
  ] as const;
  /** The original values of the selects, which may be missing among the options. */
  protected readonly own = computed(() => {
    // The ids come from the values before editing, the names from the record. A new job has no
    // names yet: if its station "7" is missing among the loaded options, the select shows "7".
    const [job, values] = [this.job(), this.editing.before()];
    return {
      station_id: { id: values.station_id, name: job?.station_name ?? '' },
      user_id: { id: values.user_id, name: job?.user_name ?? '' },
      operation_id: { id: values.operation_id, name: job?.operation_name ?? '' },
    };
  });

  protected readonly start = computed(() => toPickerTime(this.editing.fields.start_time()));
  protected readonly end = computed(() => toPickerTime(this.editing.fields.end_time()));

  protected readonly heading = computed(() => {
    const heading = this.translations.get(this.form().heading);
    return this.id() ? `${heading} #${this.id()}` : heading;
  });
  /** Describes the job by its operation and operator, since its number in the heading says little. */
  protected readonly about = computed(() =>
    [this.job()?.operation_name, this.job()?.user_name].filter(Boolean).join(', '),
  );
  /**
   * Falls back to the heading while there is neither an operation nor an operator, as in a new job
   * or before the record has loaded.
   */
  private readonly name = computed(() => this.about() || this.heading());
  /** The duration as "8:20:12", since the field contains seconds. */
  protected readonly toldLength = computed(() => formatLength(Number(this.editing.fields.duration())));
  protected readonly action = computed(() =>
    this.form()
      .save.map((word) => this.translations.get(word))
      .join(' '),
  );
  protected readonly isAsked = signal(false);
  protected readonly removing = backgroundSending(() => this.name(), {
    succeeded: () => this.toasterService.success(this.translations.get('MORVIK.REMOVED')),
  });

  /**
   * Required inputs can't be read in the constructor, so the requests start here.
   */
  ngOnInit(): void {
    const [id, morvik] = [this.id(), this.morvik()];
    const [stations, users, operations] = this.choices;
    if (id) {
      // If the dialog wasn't opened from a list entry, only the id is known at this point.
      const job = this.listed() ?? { id };
      void this.record.ask(() => this.writing.open(() => morvik.getJobInfo(id), job, morvik));
    }
    // The three lists are requested without waiting for each other or for the record, so a slow or
    // failed one doesn't hold up the rest.
    void stations.from.ask(async () =>
      (await morvik.getMachines()).map(({ stationId, stationName }) => ({
        id: stationId,
        name: stationName,
      })),
    );
    void users.from.ask(async () =>
      (await morvik.getUsers()).map(({ userId, userName }) => ({ id: userId, name: userName })),
    );
    void operations.from.ask(async () =>
      (await this.form().operations(morvik)).map(({ operation_id, name }) => ({ id: operation_id, name })),
    );
  }

  protected pick(time: JobTime, picked: Date | undefined): void {
    // `withTime` gets the values before editing as well as the current ones, and its whole result
    // is written back.
    const { before, values } = this.editing;
    this.editing.write(withTime(before(), values(), time, picked, this.isMoment()));
  }

  protected async remove(job: MorvikUnnamedJob, dialog: VnDialog<unknown>): Promise<void> {
    // The dialog closes only if `run` reports success. Otherwise it stays open.
    if (await this.removing.run(() => this.writing.remove(job, this.morvik(), this.info()))) {
      dialog.close();
    }
  }

  /** Initial values of a new job. A single time is set to midnight of the selected day; start and end are empty. */
  private firstValues(): JobValues {
    // Which of these properties exist depends on the kind of task. Missing ones become empty
    // strings, which leaves their fields blank.
    const {
      stationId = '',
      userId = '',
      barcode = '',
    } = this.task() as Partial<Record<'stationId' | 'userId' | 'barcode', string>>;
    // Both times get this value, so the end of a job with a single time equals its start.
    const time = this.isMoment() ? toIsoText(readTime(this.morvik().getFilterDate())) : '';
    return newValues({
      start_time: time,
      end_time: time,
      station_id: stationId,
      user_id: userId,
      order_key: barcode,
    });
  }

  private newJob(values: JobValues): NewJob {
    // Finds the name of the selected option. The result is `undefined` if the options haven't
    // loaded or don't contain the id.
    const name = (place: 0 | 1 | 2) => {
      const { field, from } = this.choices[place];
      return from.answer()?.find(({ id }) => id === values[field])?.name;
    };
    const [station_name, user_name, operation_name] = [name(0), name(1), name(2)];
    // Names that weren't found are left out entirely, since spreading `undefined` or an empty
    // string adds no property.
    return {
      ...jobRecord(values, this.morvik().userId, this.form().type(values)),
      ...(user_name && { user_name }),
      ...(operation_name && { operation_name }),
      ...(station_name && { station_name }),
      extra: [],
    };
  }
}

/**
 * An empty text has to be caught first, because `new Date('')` is an invalid date rather than no
 * date.
 */
const toPickerTime = (time: string): Date | undefined => (time ? toMinute(new Date(time)) : undefined);
