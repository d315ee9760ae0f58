import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Which groups of the box take part. */
@Component({
  selector: 'vn-kmx-settings',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxSettings {}
