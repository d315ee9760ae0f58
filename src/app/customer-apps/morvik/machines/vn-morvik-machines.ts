import { ChangeDetectionStrategy, Component, DestroyRef, computed, inject } from '@angular/core';
import { mdiAlert, mdiRobotIndustrialOutline } from '@mdi/js';

import type { MorvikMachinesHours } from '../../../../contract/morvik';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { VnIcon } from '../../../ui/vn-icon';
import { MACHINE_OFF, MACHINE_ON } from '../job-rules';
import { MorvikSrv } from '../morvik-srv';
import { DayData } from '../day-data';
import { VnMorvikDay } from '../vn-morvik-day';
import { VnMorvikState } from '../vn-morvik-state';

/** State of a machine after its last operation. Operations not listed here say nothing about the state. */
const STATES: Partial<Record<string, 'ON' | 'OFF'>> = {
  [MACHINE_ON]: 'ON',
  [MACHINE_OFF]: 'OFF',
};

/** The working hours of each machine on a day. */
@Component({
  selector: 'vn-morvik-machines',
  imports: [TranslatePipe, VnColumn, VnEmpty, VnIcon, VnMorvikDay, VnMorvikState, VnTable],
  templateUrl: './vn-morvik-machines.html',
  styleUrls: ['../../../ui/table/tab.scss', './vn-morvik-machines.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikMachines {
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly morvikSrv = inject(MorvikSrv);

  protected readonly hours = new DayData((day) => this.morvikSrv.getMachinesDuration(day));
  private readonly machines = computed(() => machinesIn(this.hours.reply()));
  protected readonly list = new HeldList(this.hours.loading, this.machines);
  protected readonly states = STATES;
  protected readonly icons = { machine: mdiRobotIndustrialOutline, warning: mdiAlert };

  constructor() {
    this.hours.follow();
  }

  protected async showExtraDetails({ first }: MachineRow): Promise<void> {
    const load = () => import('./vn-machine-day').then((m) => m.VnMachineDay);
    const { station_id, station_name } = first;
    await this.dialogBoxService.open(load, {
      machine: { station_id, station_name },
      day: this.hours.day(),
      morvik: this.morvikSrv.copy(),
    });
    // Reload the hours, since others may have changed jobs of this machine meanwhile. If the user has left the page, it
    // loads them when it opens again.
    if (!this.destroyRef.destroyed) {
      void this.hours.load();
    }
  }
}

type MachineRow = ReturnType<typeof machinesIn>[number];

/** Id and name of a machine are contained only in its jobs, so they are taken from the first one. */
const machinesIn = ({ data = [] }: Partial<MorvikMachinesHours> = {}) =>
  data.flatMap((machine) =>
    machine.data.slice(0, 1).map((first) => ({ ...machine, id: first.station_id, first })),
  );
