import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The registry itself: people, or things of one kind. */
@Component({
  selector: 'vn-kmx-employees',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxEmployees {}
