import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'vn-new-invitations',
  template: 'vn-new-invitations',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNewInvitations {}
