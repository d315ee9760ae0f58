import { ChangeDetectionStrategy, Component } from '@angular/core';

/** When a machine ran, what it recorded and how it is set. `machineDataApps` tells what is particular to each. */
@Component({
  selector: 'vn-machine',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMachine {}
