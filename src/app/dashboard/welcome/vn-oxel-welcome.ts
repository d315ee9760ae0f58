import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'vn-oxel-welcome',
  template: 'vn-oxel-welcome',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOxelWelcome {}
