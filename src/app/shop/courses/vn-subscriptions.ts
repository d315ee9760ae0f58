import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Who has enrolled in a place. */
@Component({
  selector: 'vn-subscriptions',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSubscriptions {}
