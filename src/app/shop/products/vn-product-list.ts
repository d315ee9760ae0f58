/*
 * Gives the product tab's template the shared list of offers, the app entry for `PRODUCTS`, and
 * whether the user may create in the open box. On construction it also passes that list to
 * `keepChoiceInAddress`.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { PRODUCTS, appWith } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { keepChoiceInAddress } from '../../core/choice-in-address';
import { hasCreatePermission } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { productSynchronizer } from '../offers/store-lists';
import { VnProductCard } from './vn-product-card';

/** Tab with the products of the open box. */
@Component({
  selector: 'vn-product-list',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnProductCard],
  templateUrl: './vn-product-list.html',
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductList {
  private readonly box = inject(BoxSyncService).value;

  protected readonly app = appWith(PRODUCTS);
  protected readonly list = inject(productSynchronizer).offers;
  /**
   * As long as the box signal holds nothing, an empty object is checked instead. The result is
   * worked out again when the box changes.
   */
  protected readonly mayEdit = computed(() => hasCreatePermission(this.box() ?? {}));

  constructor() {
    keepChoiceInAddress(this.list, '');
  }
}
