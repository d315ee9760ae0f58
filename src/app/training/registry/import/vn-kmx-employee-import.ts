import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Brings a whole sheet into the registry. */
@Component({
  selector: 'vn-kmx-employee-import',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxEmployeeImport {}
