import { ChangeDetectionStrategy, Component } from '@angular/core';

import { Attributes } from './attributes';
import { Traits } from './traits';
import { VnTraits } from './vn-traits';

/** The attributes of the open category. */
@Component({
  selector: 'vn-kmx-designation-app',
  imports: [VnTraits],
  template: '<vn-traits />',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: Traits, useExisting: Attributes }],
})
export class VnKmxDesignationApp {}
