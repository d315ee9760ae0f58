import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { CreateData } from '../../../../core/create-data';
import { VnDialog } from '../../../../ui/dialogs/vn-dialog';
import type { ListedItem } from '../../../offers/store-lists';

/** Sells a product in one more size, or changes one of them. */
@Component({
  selector: 'vn-edit-product-item',
  imports: [VnDialog],
  template: `<vn-dialog closable wide heading="" (closed)="closed.emit(undefined)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditProductItem {
  readonly data = input<CreateData>();
  /** The one to be changed. Without it a new one is made. */
  readonly item = input<ListedItem>();
  readonly closed = output<unknown>();
}
