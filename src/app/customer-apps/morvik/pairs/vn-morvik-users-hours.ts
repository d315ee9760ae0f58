import { ChangeDetectionStrategy, Component } from '@angular/core';

/** When operators began and ended at each station, to be made into jobs. */
@Component({
  selector: 'vn-morvik-users-hours',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikUsersHours {}
