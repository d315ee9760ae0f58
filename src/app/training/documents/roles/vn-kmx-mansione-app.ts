import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Which documents each role needs. */
@Component({
  selector: 'vn-kmx-mansione-app',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxMansioneApp {}
