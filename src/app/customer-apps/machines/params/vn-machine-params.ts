import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiDeleteOutline, mdiPencilOutline, mdiPlus, mdiTuneVariant } from '@mdi/js';

import type { MachineParam } from '../../../../contract/machines';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { PagedList } from '../../../core/paged-list';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { removing } from '../../../ui/dialogs/removing';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import type { MachineParameters } from '../machine-data-app';
import { MachineParamWriting, paramName } from './machine-param-writing';

/** Table of a machine's parameters, with buttons to change them. */
@Component({
  selector: 'vn-machine-params',
  imports: [AboutPipe, CapitalPipe, TranslatePipe, VnColumn, VnEmpty, VnIcon, VnTable],
  templateUrl: './vn-machine-params.html',
  styleUrls: ['../../../ui/search/bar.scss', './vn-machine-params.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMachineParams {
  private readonly box = inject(BoxSyncService).value;
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly machineParamWriting = inject(MachineParamWriting);
  private readonly remove = removing();
  private readonly translations = inject(Translations);

  readonly of = input.required<MachineParameters>();
  /** The page that contains this table creates and loads the list, and keeps it up to date. */
  readonly list = input.required<PagedList<MachineParam>>();

  /** Whether the parameters have fixed names, so that only their values can be changed. */
  protected readonly areNamed = computed(() => !this.of().type);
  protected readonly mayChange = computed(() => this.areNamed() || this.box()?.edit === '1');
  protected readonly icons = {
    add: mdiPlus,
    delete: mdiDeleteOutline,
    edit: mdiPencilOutline,
    empty: mdiTuneVariant,
  };

  protected readonly nameOf = paramName;

  protected edit(param?: MachineParam): void {
    const machine = this.machineParamWriting.openMachine(this.of());
    const load = () => import('./vn-machine-param').then((m) => m.VnMachineParam);
    void this.dialogBoxService.open(load, { machine, param });
  }

  /** Deletes a parameter after a confirmation. The focus moves to an element beside `row`. */
  protected delete(param: MachineParam, row: Element): void {
    const machine = this.machineParamWriting.openMachine(this.of());
    const word = (key: TextKey) => this.translations.get(key);
    const removal = {
      name: param.key,
      heading: word('PARAMETERS.DELETE'),
      question: `${word('PARAMETERS.KEY')}: ${param.key}\n${word('PHRASE.LABEL_8053')}: ${param.value}`,
      run: () => this.machineParamWriting.delete(param, machine),
      action: 'MORVIK.PHRASE.DELETE',
      done: { underWay: 'PARAMETERS.DELETING', done: 'PARAMETERS.DELETED' },
    } as const;
    void this.remove(removal, row);
  }
}
