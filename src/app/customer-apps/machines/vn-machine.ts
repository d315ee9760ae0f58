import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { mdiCalendarBlankOutline, mdiCheckBold } from '@mdi/js';

import type { MachineOnOffRecord, MachineParam } from '../../../contract/machines';
import { Appdatasynch } from '../../core/appdatasynch';
import { formatDay, formatSecond, readTime, serviceDay } from '../../core/dates';
import { minutes } from '../../core/minutes';
import { OpenAppIds } from '../../core/open-app-ids';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { VnFilter } from '../../ui/filters/vn-filter';
import { VnFilterDay } from '../../ui/filters/vn-filter-day';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnColumn } from '../../ui/table/vn-column';
import { VnTable } from '../../ui/table/vn-table';
import { VnIcon } from '../../ui/vn-icon';
import { VnTabs } from '../../ui/vn-tabs';
import { Counter, machineDataApps } from './machine-data-app';
import { LogRow, MachineLogService } from './machine-log-service';
import { MachineParamWriting } from './params/machine-param-writing';
import { MachineParamsService } from './params/machine-params-service';
import { VnMachineParams } from './params/vn-machine-params';

const TABS = [
  { id: 'production-on-off', name: 'MACHINES.ON_OFF' },
  { id: 'pimsel-log', name: 'MACHINES.LOG' },
  { id: 'params', name: 'PARAMETERS.NAME' },
] as const;
type TabId = (typeof TABS)[number]['id'];

const COUNTERS: Readonly<Record<Counter, TextKey>> = {
  program: 'NOUNS.PROGRAM',
  total_pieces: 'PHRASE.LABEL_1019',
  good_pieces: 'PHRASE.LABEL_1020',
  part_done: 'MACHINES.PART_DONE',
  program_name: 'NOUNS.PROGRAM',
  part_count: 'MACHINES.PART_COUNT',
  work_piece_set_id: 'MACHINES.WORK_PIECE_SET',
};

/** Shows when a machine ran, what it recorded, and its parameters. `machineDataApps` describes how machines differ. */
@Component({
  selector: 'vn-machine',
  imports: [
    TranslatePipe,
    VnColumn,
    VnEmpty,
    VnFilter,
    VnFilterDay,
    VnIcon,
    VnMachineParams,
    VnTable,
    VnTabs,
  ],
  templateUrl: './vn-machine.html',
  styleUrls: ['../../ui/table/tab.scss', './vn-machine.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMachine {
  private readonly appIds = inject(OpenAppIds);
  private readonly logs = inject(MachineLogService);
  private readonly params = inject(MachineParamsService);
  private readonly translations = inject(Translations);

  protected readonly machine = machineDataApps[inject(Appdatasynch).value()!.app.id];
  protected readonly nodes = Object.entries(this.machine.nodes?.names ?? {}).map(([id, title]) => ({
    id,
    title,
  }));
  protected readonly counterNames = COUNTERS;
  protected readonly icons = { day: mdiCalendarBlankOutline, synced: mdiCheckBold };

  private readonly now = minutes();
  /** The latest day that can be selected. It changes at midnight, since the page may stay open that long. */
  protected readonly today = computed(() => readTime(serviceDay(this.now())));
  protected readonly day = signal(serviceDay());
  protected readonly node = signal(this.machine.nodes?.first ?? '');
  private readonly tabId = signal<TabId>('production-on-off');
  protected readonly tabs = computed(() =>
    TABS.map(({ id, name }) => ({ id, name: this.translations.get(name) })),
  );
  protected readonly tab = computed(() => this.tabs().find(({ id }) => id === this.tabId())!);
  /**
   * Whether to show the day picker. Every tab has one, except for the parameters of a machine without a `type`, whose
   * names are fixed.
   */
  protected readonly hasDay = computed(() => this.tabId() !== 'params' || !!this.machine.parameters.type);

  protected readonly nothing = computed(() => {
    const day = formatDay(readTime(this.day()), this.translations.lang());
    return `${this.translations.get('MACHINES.NOTHING')} ${day}`;
  });

  /** The records of robots arrive in pages, and can't be sorted. Those of all other machines arrive at once. */
  protected readonly onOff = new PagedList<MachineOnOffRecord>(
    (query) => this.logs.getNodeOnOff(this.machine, query),
    { by: 'id', order: 'asc', perPage: this.machine.nodes ? Infinity : 200 },
  );
  protected readonly log = new PagedList<LogRow>((query) => this.logs.getNodeDetail(this.machine, query), {
    order: 'asc',
    ...(this.machine.nodes ? { by: 'time', perPage: 100 } : { by: 'id', perPage: 20 }),
  });
  protected readonly parameters = new PagedList<MachineParam>(
    (query) => this.params.getParams(this.machine.parameters, query, this.appIds.copy()),
    { by: 'id', order: 'asc', perPage: Infinity },
  );

  constructor() {
    this.askOnOff();
    this.askLog();
    void this.parameters.restart();
    inject(MachineParamWriting).keepInStep(this.parameters, this.machine.parameters);
  }

  protected readonly isUnverified = ({ verified }: MachineOnOffRecord): boolean => verified === 0;

  protected readonly timeOf = (row: LogRow): string =>
    formatSecond(readTime(row[this.machine.nodes!.time] ?? ''), this.translations.lang());

  protected show({ id }: { id: TabId }): void {
    this.tabId.set(id);
    this.ask();
  }

  protected pickDay(day: string): void {
    this.day.set(day);
    this.ask();
  }

  protected pickNode(node: string): void {
    this.node.set(node);
    this.ask();
  }

  /**
   * Called when the user selects a tab, a day or a measured value. The parameters are the same on every day, so a day
   * selected on their tab applies only to the log.
   */
  private ask(): void {
    if (this.tabId() === 'production-on-off') {
      this.askOnOff();
      void this.parameters.restart();
    } else if (this.hasDay()) {
      this.askLog();
    }
  }

  private askOnOff(): void {
    void this.onOff.restart({ of: { from_date: this.day() } });
  }

  private askLog(): void {
    void this.log.restart({ of: { from_date: this.day(), node: this.node() } });
  }
}
