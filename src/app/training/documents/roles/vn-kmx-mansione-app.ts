import { ChangeDetectionStrategy, Component } from '@angular/core';

import { Roles } from './roles';
import { Traits } from './traits';
import { VnTraits } from './vn-traits';

/** Tab with the job roles of the open document category, and the documents that each role needs. */
@Component({
  selector: 'vn-kmx-mansione-app',
  imports: [VnTraits],
  template: '<vn-traits />',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: Traits, useExisting: Roles }],
})
export class VnKmxMansioneApp {}
