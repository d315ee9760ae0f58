import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Who is a member in the open box, and since when. */
@Component({
  selector: 'vn-membership-by-member',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMembershipByMember {}
