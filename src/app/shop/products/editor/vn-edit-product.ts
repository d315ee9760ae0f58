import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { ConfigurableProduct } from '../../../../contract/store';
import type { CreateData } from '../../../core/create-data';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';

/** Offers a product in the open box, or changes one. */
@Component({
  selector: 'vn-edit-product',
  imports: [VnDialog],
  template: `<vn-dialog closable wide heading="" (closed)="closed.emit(undefined)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditProduct {
  readonly data = input<CreateData>();
  /** The one to be changed. Without it a new one is made. */
  readonly product = input<ConfigurableProduct>();
  readonly closed = output<unknown>();
}
