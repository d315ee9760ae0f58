import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Which groups may offer something here. */
@Component({
  selector: 'vn-offer-rights',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOfferRights {}
