import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What a production line reports of today: what it made, its alarms, its stops. */
@Component({
  selector: 'vn-rilvano',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRilvano {}
