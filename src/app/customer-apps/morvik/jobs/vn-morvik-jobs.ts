import { ChangeDetectionStrategy, Component, ElementRef, computed, inject, signal } from '@angular/core';
import { MatMenu, MatMenuContent, MatMenuTrigger } from '@angular/material/menu';
import {
  mdiAlert,
  mdiCheckCircle,
  mdiClipboardTextClockOutline,
  mdiFilterVariant,
  mdiInformationOutline,
  mdiPencilOutline,
  mdiPlus,
  mdiSync,
} from '@mdi/js';

import type { MorvikJob } from '../../../../contract/morvik';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { FilterOption, VnFilter } from '../../../ui/filters/vn-filter';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import { VnMenuPanel } from '../../../ui/vn-menu-panel';
import { MACHINE_OFF, MACHINE_ON } from '../job-rules';
import { MorvikEditDetailCtrl } from '../morvik-edit-detail-ctrl';
import { ALL, MorvikSrv } from '../morvik-srv';
import { VnMorvikDay } from '../vn-morvik-day';
import { ChosenJobs } from './chosen-jobs';
import { JobLooks } from './job-looks';
import { PieceChecks } from './piece-checks';
import { VnMorvikSynch } from './vn-morvik-synch';
import { VnVerifyAll } from './vn-verify-all';

const STATUSES: readonly (readonly [id: string, text: TextKey])[] = [
  [ALL, 'MORVIK.PHRASE.LABEL_13'],
  ['synch', 'MORVIK.PHRASE.LABEL_14'],
  ['not-synch', 'MORVIK.PHRASE.LABEL_15'],
  ['user', 'MORVIK.PHRASE.LABEL_16'],
  ['machine', 'MORVIK.PHRASE.LABEL_17'],
  ['verified', 'MORVIK.PHRASE.LABEL_50'],
  ['noverified', 'MORVIK.UNVERIFIED'],
];

/** Operations of machines. Their jobs are verified together with the day of the machine, not in this list. */
const MACHINE_OPERATIONS = [MACHINE_ON, MACHINE_OFF];

/** The jobs of a day: who, at which machine, on which order, for how long. */
@Component({
  selector: 'vn-morvik-jobs',
  imports: [
    AboutPipe,
    CapitalPipe,
    MatMenu,
    MatMenuContent,
    MatMenuTrigger,
    TranslatePipe,
    VnColumn,
    VnEmpty,
    VnFilter,
    VnIcon,
    VnLoading,
    VnMenuPanel,
    VnMorvikDay,
    VnMorvikSynch,
    VnTable,
    VnVerifyAll,
  ],
  templateUrl: './vn-morvik-jobs.html',
  styleUrls: [
    '../../../ui/search/bar.scss',
    '../../../ui/table/tab.scss',
    '../../../ui/forms/switch.scss',
    './vn-morvik-jobs.scss',
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikJobs {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly editDetail = inject(MorvikEditDetailCtrl);
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly translations = inject(Translations);

  protected readonly jobs = new ChosenJobs();
  protected readonly list = this.jobs.list;
  protected readonly pieces = new PieceChecks(this.list.items);

  protected readonly all = ALL;
  protected readonly looks = inject(JobLooks);
  protected readonly statuses = computed<readonly FilterOption[]>(() =>
    STATUSES.map(([id, text]) => ({ id, title: this.translations.get(text) })),
  );
  /**
   * Options of the operation filter. The selected operation is always included, even if no job of the day belongs to it
   * any more.
   */
  protected readonly operations = computed<readonly FilterOption[]>(() => {
    const chosen = this.jobs.operation();
    const ofDay = (this.jobs.operations.reply() ?? []).map(({ operation_id, name }) => ({
      id: operation_id,
      title: name,
    }));
    const isMissing = chosen.id !== ALL && !ofDay.some(({ id }) => id === chosen.id);
    return [
      { id: ALL, title: this.translations.get('MORVIK.PHRASE.LABEL_13') },
      ...ofDay,
      ...(isMissing ? [{ id: chosen.id, title: chosen.name }] : []),
    ];
  });
  protected readonly isNarrowed = computed(
    () => this.jobs.status() !== ALL || this.jobs.operation().id !== ALL,
  );
  /** Whether the filters are expanded. Only a narrow page collapses them. */
  protected readonly isUnfolded = signal(false);
  /**
   * Whether all jobs can be verified at once. Not with a status filter, since that would also verify the jobs that the
   * filter hides.
   */
  protected readonly canVerifyAll = computed(
    () =>
      this.list.total() > 0 &&
      this.jobs.status() === ALL &&
      !MACHINE_OPERATIONS.includes(this.jobs.operation().id),
  );

  protected readonly pageSizes = [5, 10, 15, 30, 50, 70, 90, 100];
  protected readonly icons = {
    add: mdiPlus,
    edit: mdiPencilOutline,
    empty: mdiClipboardTextClockOutline,
    filters: mdiFilterVariant,
    info: mdiInformationOutline,
    pieces: mdiAlert,
    synced: mdiCheckCircle,
    synch: mdiSync,
  };
  protected readonly isFaulty = ({ error }: MorvikJob): boolean => error === 1;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // With a listener in the template, Angular would check all rows before the browser shows the switch in its new
    // position.
    host.addEventListener('change', ({ target }) => {
      const box = target as HTMLInputElement;
      const job = box.matches('td [role=switch]') && this.list.items().find(({ id }) => id === box.value);
      if (job) {
        this.jobs.verify(job, box.checked);
      }
    });
  }

  protected add(): void {
    void this.editDetail.open({ kind: 'new-in-list' });
  }

  protected change(job: MorvikJob): void {
    void this.editDetail.open({ kind: 'change-in-list', id: job.id }, job);
  }

  protected showInfo(job: MorvikJob): void {
    const load = () => import('./vn-job-info').then((m) => m.VnJobInfo);
    void this.dialogBoxService.open(load, { job, morvik: this.morvikSrv.copy() });
  }
}
