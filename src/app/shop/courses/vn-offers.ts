import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What is offered in the open box. */
@Component({
  selector: 'vn-offers',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOffers {}
