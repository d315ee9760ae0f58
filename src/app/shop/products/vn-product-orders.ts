import { ChangeDetectionStrategy, Component } from '@angular/core';

import { PRODUCTS, appWith } from '../../core/apps';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { CapitalPipe } from '../../ui/text/capital-pipe';

/** Tab for the orders of the food shop. It is always empty, since they are managed outside of this client. */
@Component({
  selector: 'vn-product-orders',
  imports: [CapitalPipe, TranslatePipe, VnEmpty],
  template: `<vn-empty
    [icon]="app.icon"
    [heading]="'NOUNS.ORDERS' | translate | capital"
    [text]="'PHRASE.LABEL_243' | translate"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductOrders {
  protected readonly app = appWith(PRODUCTS);
}
