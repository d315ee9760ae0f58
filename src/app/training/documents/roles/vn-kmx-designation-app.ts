import { ChangeDetectionStrategy, Component } from '@angular/core';

import { Attributes } from './attributes';
import { Traits } from './traits';
import { VnTraits } from './vn-traits';

/**
 * Tab with the attributes of people or things in the open document category, and the documents that each attribute
 * requires.
 */
@Component({
  selector: 'vn-kmx-designation-app',
  imports: [VnTraits],
  template: '<vn-traits />',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: Traits, useExisting: Attributes }],
})
export class VnKmxDesignationApp {}
