import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { MachineParam } from '../../../../contract/machines';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnField } from '../../../ui/forms/vn-field';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import {
  OpenMachine,
  MachineParamWriting,
  ParamValues,
  paramLabels,
  paramName,
} from './machine-param-writing';

/**
 * Dialog that creates or changes a parameter of a machine. If the parameter has a fixed name, only its value can be
 * changed.
 */
@Component({
  selector: 'vn-machine-param',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnDialog, VnEditing, VnField],
  templateUrl: './vn-machine-param.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMachineParam {
  private readonly machineParamWriting = inject(MachineParamWriting);

  readonly machine = input.required<OpenMachine>();
  /** The parameter to change, or `undefined` to create one. */
  readonly param = input<MachineParam>();
  readonly closed = output<unknown>();

  protected readonly name = computed(() => {
    const param = this.param();
    return param ? paramName(param) : '';
  });
  protected readonly editing = new Editing<ParamValues, ParamValues | undefined>({
    key: () => `parameter ${this.param()?.id ?? ''} of ${this.machine().name}`,
    record: this.param,
    values: (param) => ({ key: param?.key ?? '', value: param?.value ?? '' }),
    name: ({ key }) => this.name() || key,
    labels: () => ({
      ...paramLabels,
      value: this.machine().of.type ? paramLabels.value : 'PARAMETERS.PARAM_VALUE',
    }),
    find: () => this.machineParamWriting.find(this.param()!, this.machine()),
    change: (before, after, param) =>
      this.machineParamWriting.change({ ...this.param()!, ...param }, before, after, this.machine()),
    create: () => this.machineParamWriting.creation(this.machine()),
    outcome: { underWay: 'PARAMETERS.SAVING', done: 'PARAMETERS.SAVED' },
  });
}
