import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { CreateData } from '../../../core/create-data';
import { Attributes } from './attributes';
import { VnTraitDialog } from './vn-trait-dialog';

/** Dialog that creates an attribute of people or things, and says which documents it requires. */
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
