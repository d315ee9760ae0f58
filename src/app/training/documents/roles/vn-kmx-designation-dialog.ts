import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { CreateData } from '../../../core/create-data';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';

/** Creates an attribute, or changes one. */
@Component({
  selector: 'vn-kmx-designation-dialog',
  imports: [VnDialog],
  template: `<vn-dialog closable heading="" (closed)="closed.emit($event)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxDesignationDialog {
  readonly data = input<CreateData>();
  readonly closed = output<unknown>();
}
