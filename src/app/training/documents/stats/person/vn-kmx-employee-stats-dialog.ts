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
import { mdiCertificateOutline } from '@mdi/js';

import type { EmployeeStatsDetail, EmployeeStatsRow } from '../../../../../contract/training';
import { Loading } from '../../../../core/loading';
import { TranslatePipe } from '../../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../../startup/translations';
import { VnDialog } from '../../../../ui/dialogs/vn-dialog';
import { VnEmpty } from '../../../../ui/lists/vn-empty';
import { HeldList } from '../../../../ui/table/held-list';
import { VnColumn } from '../../../../ui/table/vn-column';
import { VnTable } from '../../../../ui/table/vn-table';
import { DayPipe, dayText } from '../../../../ui/text/day-pipe';
import { VnTabs } from '../../../../ui/vn-tabs';
import { itemName } from '../../../registry/item-name';
import { KmxCoursesSynchService } from '../../kmx-courses-synch-service';
import { KmxUserReportService } from '../kmx-user-report-service';
import { CoverageTab, coverageTabs } from './coverage-tabs';

/** Some people have hundreds of documents, which are slow to render at once. */
const PER_PAGE = 50;

/** Dialog that shows which documents a person or thing has, lacks and needs, and why. */
@Component({
  selector: 'vn-kmx-employee-stats-dialog',
  imports: [DayPipe, TranslatePipe, VnColumn, VnDialog, VnEmpty, VnTable, VnTabs],
  templateUrl: './vn-kmx-employee-stats-dialog.html',
  styleUrls: ['../../../warning.scss', './vn-kmx-employee-stats-dialog.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxEmployeeStatsDialog implements OnInit {
  private readonly kmxUserReportService = inject(KmxUserReportService);
  private readonly open = inject(KmxCoursesSynchService);
  private readonly translations = inject(Translations);
  private readonly loading = new Loading<EmployeeStatsDetail>();

  readonly row = input.required<EmployeeStatsRow>();
  /**
   * Id of the category whose documents the dialog shows. Not read from the open category, which may change before the
   * user retries a failed request.
   */
  readonly category = input.required<number>();
  readonly expiryOn = input<string>();
  readonly closed = output<unknown>();

  protected readonly name = computed(() => itemName(this.row()) || this.text('MISC.UNTITLED'));
  protected readonly tabs = computed(() =>
    coverageTabs(this.open.registryType()).map(({ id, title }) => ({ id, name: this.text(title) })),
  );
  protected readonly chosen = signal<CoverageTab>('covered');
  protected readonly shown = computed(() => this.tabs().find(({ id }) => id === this.chosen())!);
  protected readonly lists = {
    covered: this.listOf(({ certificate }) => certificate),
    missing: this.listOf(({ remaining_courses }) => remaining_courses),
    byRole: this.listOf(({ mansioni }) => mansioni),
    byAttribute: this.listOf(({ designation }) => designation),
    excluded: this.listOf(({ excluded_courses }) => excluded_courses),
  };

  protected readonly lang = this.translations.lang;
  protected readonly issued = ({ issued_on }: { issued_on: string }) => dayText(issued_on, this.lang());
  protected readonly icon = mdiCertificateOutline;
  /** Translated once, since every row uses these texts. */
  protected readonly texts = {
    yes: this.text('PHRASE.LABEL_8030'),
    no: this.text('PHRASE.LABEL_8031'),
    update: this.text('TRAINING.UPDATE'),
  };
  /** Label of expired documents. With `expiryOn`, it is "expired by then", since they may still be valid today. */
  protected readonly expired = computed(() =>
    this.text(this.expiryOn() ? 'TRAINING.EXPIRED_BY_THEN' : 'TRAINING.EXPIRED'),
  );
  protected readonly kinds = {
    MANSIONE: { letter: this.text('TRAINING.ROLE_LETTER'), name: this.text('TRAINING.ROLE') },
    GROUP: { letter: this.text('TRAINING.GROUP_LETTER'), name: this.text('TRAINING.GROUP') },
  };

  ngOnInit(): void {
    void this.loading.ask(() =>
      this.kmxUserReportService.getUserStats(this.row().user_id, this.category(), this.expiryOn()),
    );
  }

  /** Returns a paged list. The position of a row is its id, since a doc type can appear in a list twice. */
  private listOf<Row extends { id: number }>(
    rows: (detail: EmployeeStatsDetail) => readonly Row[] | undefined,
  ) {
    const numbered = computed(() =>
      (rows(this.loading.answer() ?? {}) ?? []).map((row, place) => ({ ...row, id: place, docType: row.id })),
    );
    return new HeldList(this.loading, numbered, { perPage: PER_PAGE });
  }

  private text(key: TextKey): string {
    return this.translations.get(key);
  }
}
