import { ChangeDetectionStrategy, Component } from '@angular/core';

import { Roles } from './roles';
import { Traits } from './traits';
import { VnTraits } from './vn-traits';

/** The roles of the open category. */
@Component({
  selector: 'vn-kmx-mansione-app',
  imports: [VnTraits],
  template: '<vn-traits />',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: Traits, useExisting: Roles }],
})
export class VnKmxMansioneApp {}
