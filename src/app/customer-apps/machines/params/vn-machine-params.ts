import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { MachineParam } from '../../../../contract/machines';
import type { PagedList } from '../../../core/paged-list';
import type { MachineParameters } from '../machine-data-app';

/** How a machine is set, to be changed right there. */
@Component({
  selector: 'vn-machine-params',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMachineParams {
  readonly of = input.required<MachineParameters>();
  /** That of the page, which asks for it. */
  readonly list = input.required<PagedList<MachineParam>>();
}
