import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { CreateData } from '../../../core/create-data';
import { Attributes } from './attributes';
import { VnTraitDialog } from './vn-trait-dialog';

/** Creates an attribute. */
@Component({
  selector: 'vn-kmx-designation-dialog',
  imports: [VnTraitDialog],
  template: '<vn-trait-dialog [traits]="traits" (closed)="closed.emit($event)" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxDesignationDialog {
  readonly data = input<CreateData>();
  readonly closed = output<unknown>();

  protected readonly traits = inject(Attributes);
}
