import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The working time of each operator. */
@Component({
  selector: 'vn-morvik-users',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikUsers {}
