import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Which documents each attribute needs, and who has it. */
@Component({
  selector: 'vn-kmx-designation-app',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxDesignationApp {}
