import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { ConfigurableProduct } from '../../../contract/store';
import { VnDialog } from '../../ui/dialogs/vn-dialog';

@Component({
  selector: 'vn-product-image',
  imports: [VnDialog],
  template: `<vn-dialog closable heading="" (closed)="closed.emit(undefined)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductImage {
  readonly product = input.required<ConfigurableProduct>();
  readonly closed = output<unknown>();
}
