/*
 * Lists the leak tests of a chosen day, saves reports about them and removes single tests. `tests`
 * holds the day and its reply, from which the paged list is computed. Reports use the same day and
 * are delegated to `QualityReports`. A removal first asks the user, then goes through
 * `StaleCheck`, which receives the means to fetch the test again, delete it and announce the
 * change.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { mdiDeleteOutline, mdiDownload, mdiWaterCheckOutline } from '@mdi/js';

import type { MorvikQualityTest } from '../../../../contract/morvik';
import type { FieldLabels } from '../../../core/field-labels';
import { StaleCheck } from '../../../core/stale-check';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { removing } from '../../../ui/dialogs/removing';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { savingFiles } from '../../../ui/saving-files';
import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { DayData } from '../day-data';
import { MorvikEvents } from '../morvik-events';
import { MorvikSrv } from '../morvik-srv';
import { VnMorvikDay } from '../vn-morvik-day';
import { QualityReports, ReportMode } from './quality-reports';

/**
 * Contains 50, the initial `perPage` of the list below.
 */
const PAGE_SIZES = [5, 10, 15, 20, 50, 75, 100, 200];

/**
 * Selects the values of a test that are handed to the stale check. `testLabels` is typed by this
 * result, so a field added here needs a label there too.
 */
const valuesOf = ({ qrcode, user_name, operation_name }: MorvikQualityTest) => ({
  qrcode,
  user_name,
  operation_name,
});

const testLabels: FieldLabels<ReturnType<typeof valuesOf>> = {
  qrcode: 'MORVIK.PHRASE.LABEL_78',
  user_name: 'MORVIK.PHRASE.LABEL_2',
  operation_name: 'MORVIK.PHRASE.LABEL_7',
};

/** The products that were tested for leaks on a day. */
@Component({
  selector: 'vn-morvik-leak-test',
  imports: [AboutPipe, TranslatePipe, VnColumn, VnEmpty, VnIcon, VnMorvikDay, VnTable],
  templateUrl: './vn-morvik-leak-test.html',
  styleUrls: ['../../../ui/search/bar.scss', '../../../ui/table/tab.scss', './vn-morvik-leak-test.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikLeakTest {
  private readonly morvikEvents = inject(MorvikEvents);
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly qualityReports = inject(QualityReports);
  private readonly remove = removing();
  private readonly staleCheck = inject(StaleCheck);
  private readonly translations = inject(Translations);

  protected readonly tests = new DayData((day) => this.morvikSrv.getQualityTestJobs(day));
  /**
   * Before the first reply there is no array, and the list is treated as empty.
   */
  private readonly rows = computed(() => this.tests.reply() ?? []);
  protected readonly list = new HeldList(this.tests.loading, this.rows, { perPage: 50 });
  protected readonly reports = savingFiles(() => this.translations.get('MORVIK.PHRASE.LABEL_75'));
  protected readonly pageSizes = PAGE_SIZES;
  protected readonly icons = { delete: mdiDeleteOutline, download: mdiDownload, test: mdiWaterCheckOutline };

  constructor() {
    this.tests.follow();
  }

  /**
   * The day is passed unchanged for a monthly report as well; `QualityReports` shortens it to the
   * month for the file name.
   */
  protected generateReport(mode: ReportMode): void {
    this.reports.save(() => this.qualityReports.save(this.tests.day(), mode));
  }

  protected removeQualityItem(test: MorvikQualityTest, button: Element): void {
    const { id, qrcode } = test;
    // Both are fixed before the question opens. If the day were read inside `run`, choosing
    // another day in the meantime would make `find` search the wrong list.
    const [morvik, day] = [this.morvikSrv.copy(), this.tests.day()];
    const removal = {
      name: qrcode,
      heading: this.translations.get('MORVIK.PHRASE.LABEL_79'),
      question: `${this.translations.get('MORVIK.PHRASE.LABEL_80')}\n${qrcode}`,
      run: async () => {
        // Requests the whole list of that day again and searches it by `id`. The result is
        // `undefined` if the test is no longer in it.
        const find = async () => (await morvik.getQualityTestJobs(day)).find((other) => other.id === id);
        await this.staleCheck.delete(
          { item: test, find, values: valuesOf, labels: testLabels },
          {
            remove: () => morvik.removeJobInfo(id),
            // Tells listeners in the app that the data has changed, instead of editing the list
            // here.
            drop: () => this.morvikEvents.broadcast('morvikMachineInfoChangedNeedReload'),
          },
        );
      },
      action: 'VERBS.CONFIRM',
      done: 'MISC.DELETED',
    } as const;
    void this.remove(removal, button);
  }
}
