import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The hours of each machine. */
@Component({
  selector: 'vn-morvik-machines',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikMachines {}
