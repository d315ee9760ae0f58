import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mdiAlert, mdiPencilOutline, mdiRobotIndustrialOutline } from '@mdi/js';

import type { MorvikJob, MorvikMachineDay } from '../../../../contract/morvik';
import { formatDate, formatDigitsOfDay, readTime } from '../../../core/dates';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { lastingSending } from '../../../ui/dialogs/lasting-sending';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { focusStays } from '../../../ui/focus-beside';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import { MorvikEditDetailCtrl, MorvikEvents } from '../morvik-edit-detail-ctrl';
import type { MorvikSrv } from '../morvik-srv';
import { VnMorvikState } from '../vn-morvik-state';

interface OrderBlock {
  readonly orderKey: string;
  readonly articolo: string;
  readonly jobs: readonly MorvikJob[];
  readonly list: HeldList<MorvikJob>;
  readonly totalDuration: string;
  readonly durationFinal: string;
}

type ShownDay = Omit<MorvikMachineDay, 'jobs'> & { readonly blocks: readonly OrderBlock[] };

/** What a machine did on a day, order by order: to be corrected, and verified as a whole. */
@Component({
  selector: 'vn-machine-day',
  imports: [TranslatePipe, VnColumn, VnDialog, VnEmpty, VnIcon, VnLoading, VnMorvikState, VnTable],
  templateUrl: './vn-machine-day.html',
  styleUrl: './vn-machine-day.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMachineDay implements OnInit {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly morvikEditDetailCtrl = inject(MorvikEditDetailCtrl);
  private readonly morvikEvents = inject(MorvikEvents);
  private readonly translations = inject(Translations);

  readonly machine = input.required<Pick<MorvikJob, 'station_id' | 'station_name'>>();
  readonly day = input.required<string>();
  /** Of the box where the dialog was opened. */
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();

  protected readonly heading = computed(() => {
    const day = formatDate(readTime(this.day()), this.translations.lang());
    return `(#${this.machine().station_id}) ${this.translations.get('MORVIK.PHRASE.LABEL_26')} ${day}`;
  });

  protected readonly loading = new Loading<ShownDay>();
  protected readonly verifying = lastingSending(this.heading);
  /** All of them came with one answer, of which the dialog tells once. */
  private readonly tableLoading = new Loading<unknown>();
  private isAsking = false;

  protected readonly icons = {
    edit: mdiPencilOutline,
    machine: mdiRobotIndustrialOutline,
    warning: mdiAlert,
  };

  constructor() {
    this.morvikEvents
      .on('morvikMachineInfoChangedNeedReload')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.show());
    focusStays(this.loading.answer);
  }

  ngOnInit(): void {
    this.show();
  }

  protected readonly timeOf = ({ start_time }: MorvikJob): string => formatDigitsOfDay(readTime(start_time));

  /** Nothing that the management system has can be changed, and nothing that a robot has recorded. */
  protected mayChange({ synch_gamma_env, type }: MorvikJob): boolean {
    return synch_gamma_env !== 'YES' && type !== 'pimsel';
  }

  protected showJobDetails(job: MorvikJob): void {
    void this.morvikEditDetailCtrl.showJobDetails(job);
  }

  protected newJobDetails(): void {
    void this.morvikEditDetailCtrl.newJobDetails(this.machine().station_id);
  }

  /** Only what stands here: whatever others add meanwhile nobody has looked at. */
  protected async validateMachineDuration(): Promise<void> {
    const { failure, underWay } = this.loading;
    if (this.isAsking || this.verifying.underWay() || underWay() || failure()) {
      return;
    }
    const ids = this.loading.answer()!.blocks.flatMap(({ jobs }) => jobs.map(({ id }) => id));
    this.verifying.forgive();
    this.isAsking = true;
    const answer = await this.dialogBoxService.showGenericDialog({
      title: '',
      message: this.translations.get('MORVIK.PHRASE.LABEL_52'),
    });
    this.isAsking = false;
    if (answer) {
      await this.verifying.run(async () => {
        await this.morvik()
          .validateMachineDuration(ids, this.day())
          .catch(async (failure) => {
            // Its answer may have got lost, or somebody else was quicker.
            const now = await this.load().catch(() => undefined);
            if (now?.needValidation !== false) {
              throw failure;
            }
          });
        this.morvikEvents.broadcast('morvikMachineInfoChangedNeedReload');
      });
    }
  }

  private show(): void {
    void this.loading.ask(() => this.load());
  }

  private async load(): Promise<ShownDay> {
    const { station_id } = this.machine();
    const { jobs = [], ...state } = await this.morvik().getExtraMachineHoursInfo(station_id, this.day());
    const blocks = jobs.map(({ data: { data, ...sums }, ...order }) => ({
      ...order,
      ...sums,
      jobs: data,
      list: new HeldList(this.tableLoading, () => data),
    }));
    return { ...state, blocks };
  }
}
