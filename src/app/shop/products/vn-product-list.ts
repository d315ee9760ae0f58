import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { mdiImageEditOutline } from '@mdi/js';

import type { ConfigurableProduct } from '../../../contract/store';
import { PRODUCTS, appWith } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { keepChoiceInAddress } from '../../core/choice-in-address';
import { hasCreatePermission } from '../../core/open-box';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { ServicesSrv } from '../offers/services-srv';
import { productSynchronizer } from '../offers/store-lists';
import { VnOfferCard, offerTitle } from '../offers/vn-offer-card';
import { Publish, VnPublishButton } from '../offers/vn-publish-button';

/** What is sold in the open box, with the way to the food shop. */
@Component({
  selector: 'vn-product-list',
  imports: [
    CapitalPipe,
    LowerCasePipe,
    TranslatePipe,
    VnCardOf,
    VnIcon,
    VnListPage,
    VnOfferCard,
    VnPublishButton,
  ],
  templateUrl: './vn-product-list.html',
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductList {
  private readonly box = inject(BoxSyncService).value;
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly servicesSrv = inject(ServicesSrv);
  private readonly stateRouter = inject(StateRouter);

  protected readonly app = appWith(PRODUCTS);
  protected readonly list = inject(productSynchronizer).offers;
  protected readonly mayEdit = computed(() => hasCreatePermission(this.box() ?? {}));
  protected readonly titleOf = offerTitle;
  protected readonly picture = mdiImageEditOutline;

  constructor() {
    keepChoiceInAddress(this.list, '');
  }

  protected readonly publish: Publish<ConfigurableProduct> = async ({ id }, action, status) => {
    await this.servicesSrv.publishConfigurableProduct(id, action);
    this.list.change({ id, status });
  };

  protected view({ id }: ConfigurableProduct): void {
    void this.stateRouter.openOutside('frandoliProductDetail', { productId: id });
  }

  protected edit(product: ConfigurableProduct): void {
    void this.dialogBoxService.open(() => import('./editor/vn-edit-product').then((m) => m.VnEditProduct), {
      product,
    });
  }

  protected openPicture(product: ConfigurableProduct): void {
    void this.dialogBoxService.open(() => import('./vn-product-image').then((m) => m.VnProductImage), {
      product,
    });
  }
}
