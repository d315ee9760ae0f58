/*
 * Shows a machine's day as rows and verifies its jobs after a confirmation. Data takes one path:
 * `find` combines two requests into a day, `loading` holds it, and `rows` and `state` derive from
 * that. `load` runs when the dialog opens and whenever jobs change. To verify,
 * `validateMachineDuration` remembers the day that is shown, asks the user and calls `verify`,
 * which loads the day again, compares it with the remembered one, sends the ids and finally
 * announces the change.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';
import { mdiAlert, mdiRobotIndustrialOutline } from '@mdi/js';

import type { MorvikJob, MorvikMachineDay } from '../../../../contract/morvik';
import { ChangeOnce } from '../../../core/change-once';
import { formatDate, readTime } from '../../../core/dates';
import { Loading } from '../../../core/loading';
import { StaleCheck } from '../../../core/stale-check';
import { unlessRefused } from '../../../session/failure-styles';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { backgroundSending } from '../../../ui/dialogs/background-sending';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { focusStays } from '../../../ui/focus-beside';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnHeading } from '../../../ui/table/vn-heading';
import { VnTable } from '../../../ui/table/vn-table';
import { VnIcon } from '../../../ui/vn-icon';
import { listedTogether } from '../job-dialogs/job-values';
import { isEditable } from '../job-rules';
import { formatHour } from '../job-times';
import { MorvikEditDetailCtrl } from '../morvik-edit-detail-ctrl';
import { MorvikEvents, onJobsChanged } from '../morvik-events';
import type { MorvikSrv } from '../morvik-srv';
import { VnJobNumber } from '../vn-job-number';
import { VnMorvikState } from '../vn-morvik-state';
import { DayRow, jobsIn, rowsOf, withWholeJobs } from './day-row';

/**
 * Dialog with the jobs of a machine on a day, grouped by order. Each can be corrected, and all are verified together.
 */
@Component({
  selector: 'vn-machine-day',
  imports: [
    TranslatePipe,
    VnColumn,
    VnDialog,
    VnEmpty,
    VnHeading,
    VnIcon,
    VnJobNumber,
    VnMorvikState,
    VnTable,
  ],
  templateUrl: './vn-machine-day.html',
  styleUrl: './vn-machine-day.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMachineDay implements OnInit {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly morvikEditDetailCtrl = inject(MorvikEditDetailCtrl);
  private readonly morvikEvents = inject(MorvikEvents);
  private readonly staleCheck = inject(StaleCheck);
  private readonly translations = inject(Translations);

  readonly machine = input.required<Pick<MorvikJob, 'station_id' | 'station_name'>>();
  readonly day = input.required<string>();
  /** Sends requests for the box in which the dialog was opened. */
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();

  protected readonly heading = computed(() => {
    const day = formatDate(readTime(this.day()), this.translations.lang());
    return `(#${this.machine().station_id}) ${this.translations.get('MORVIK.PHRASE.LABEL_26')} ${day}`;
  });

  private readonly loading = new Loading<MorvikMachineDay>().reloadAfterFailedChange();
  /**
   * Before the first answer, `rowsOf` gets `undefined` and returns an empty list, so the table
   * needs no special case.
   */
  private readonly rows = computed(() => rowsOf(this.loading.answer()));
  protected readonly list = new HeldList(this.loading, this.rows);
  protected readonly state = this.loading.answer;
  /** Whether the rows are up to date: nothing is loading, and the last request succeeded. */
  protected readonly isCurrent = computed(() => !this.loading.underWay() && !this.loading.failure());
  protected readonly verifying = backgroundSending(() => this.machine().station_name);
  protected readonly failure = this.verifying.failureUnless(() => !this.state()?.needValidation);
  /**
   * Covers the time in which the question is open. `verifying` isn't under way yet then, so
   * without this flag a second click could open a second question.
   */
  private isAsking = false;

  protected readonly icons = {
    machine: mdiRobotIndustrialOutline,
    warning: mdiAlert,
  };

  constructor() {
    // Only registers the callback. The first load has to wait for `ngOnInit`, because `find` reads
    // required inputs, which have no value yet here.
    onJobsChanged(() => this.load());
    focusStays(this.rows);
  }

  ngOnInit(): void {
    this.load();
  }

  protected readonly canEdit = isEditable;
  /**
   * True for the total as well as for the order, since neither has a job. An order with two jobs
   * gives four rows, of which the first and the last count as headings.
   */
  protected readonly isHeading = ({ job }: DayRow): boolean => !job;
  protected readonly timeOf = ({ job }: DayRow) => formatHour(job?.start_time, this.translations.lang());

  protected newJobDetails(): void {
    void this.morvikEditDetailCtrl.newJobDetails(this.machine().station_id);
  }

  /** Verifies only the jobs that the dialog shows, not those that others have added since. */
  protected async validateMachineDuration(): Promise<void> {
    // Rows that are being reloaded or failed to reload may be out of date, so they can't be
    // verified either.
    if (this.isAsking || this.verifying.underWay() || !this.isCurrent()) {
      return;
    }
    // Taken before the question, since a reload may replace the answer while it is open. The user
    // confirms what was visible at the click.
    const shown = this.loading.answer()!;
    // Clears the way for a new attempt before the question appears, so that the outcome of an
    // earlier one doesn't stay beside it.
    this.verifying.forgive();
    this.isAsking = true;
    const message = this.translations.get('MORVIK.PHRASE.LABEL_52');
    const isConfirmed = await this.dialogBoxService.showGenericDialog({ title: '', message, isFinal: true });
    this.isAsking = false;
    if (isConfirmed) {
      await this.verifying.run(() => this.verify(shown));
    }
  }

  private async verify(shown: MorvikMachineDay): Promise<void> {
    // These ids limit every later step: the comparison, the request and the look at its result. If
    // jobs 1 and 2 were shown and 3 was added since, 3 is left out of all of them.
    const ids = jobsIn(shown).map(({ id }) => id);
    // The jobs can't be changed any more once they are verified, so nobody may verify hours that were corrected unseen.
    // A job that somebody has just added doesn't count, since it isn't verified.
    const values = (day: MorvikMachineDay) =>
      listedTogether(jobsIn(day).filter(({ id }) => ids.includes(id)));
    // Loaded here, because `StaleCheck` ignores a refusal, and the server may refuse to list a day without jobs.
    const latest = await this.find();
    // Has to come before the change. If it rejects, the method ends here and nothing is verified.
    await this.staleCheck.check({ item: shown, find: async () => latest, values });
    // A job counts as verified if `checked` is anything but "0", and all of them must be: "1" and
    // "0" give `false`, "1" and "1" give `true`. If none of the jobs is found, the result is
    // `undefined`, because `every` returns `true` for an empty list and would report a success
    // that nobody has seen.
    const change = new ChangeOnce({
      look: async () => jobsIn(await this.find()).filter(({ id }) => ids.includes(id)),
      hasArrived: (jobs) => (jobs.length > 0 ? jobs.every(({ checked }) => checked !== '0') : undefined),
    });
    await change.run(() => this.morvik().validateMachineDuration(ids, this.day()), []);
    // Reached only if the change didn't fail, so listeners don't reload for nothing.
    this.morvikEvents.broadcast('morvikMachineInfoChangedNeedReload');
  }

  private load(): void {
    void this.loading.ask(() => this.find());
  }

  /**
   * Used for the rows, for the comparison and for the look at the result, so all three work with
   * jobs of the same shape. A field added in only one of these places would make equal jobs look
   * different.
   */
  private async find(): Promise<MorvikMachineDay> {
    const [morvik, day] = [this.morvik(), this.day()];
    // The requests don't depend on each other, so they run at the same time. If the first one
    // fails, the whole load fails. The second only supplements it and is wrapped so that a refusal
    // doesn't take the rows away.
    const [jobs, machines] = await Promise.all([
      morvik.getExtraMachineHoursInfo(this.machine().station_id, day),
      unlessRefused(morvik.getMachinesDuration(day)),
    ]);
    // Jobs are matched by id. One that is absent from the list of machines, or all of them if
    // there is no such list, are built from their own fields alone.
    return withWholeJobs(jobs, machines);
  }
}
