/*
 * Shows one product and offers the actions on it. Publishing sends the request and then updates
 * the shared list of products, while viewing leaves for an outside state with the product's id.
 * Editing and changing the picture open dialogs whose code is loaded on demand.
 */
import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiImageEditOutline } from '@mdi/js';

import type { ConfigurableProduct } from '../../../contract/store';
import { OutsideStates } from '../../session/outside-states';
import { TranslatePipe } from '../../startup/translate-pipe';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { AboutPipe } from '../../ui/text/about-pipe';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { ServicesSrv } from '../offers/services-srv';
import { productSynchronizer } from '../offers/store-lists';
import { VnOfferCard, offerTitle } from '../offers/vn-offer-card';
import { Publish, VnPublishButton } from '../offers/vn-publish-button';

/** Card of a product, which can be published in the food shop and get another picture there. */
@Component({
  selector: 'vn-product-card',
  imports: [AboutPipe, CapitalPipe, LowerCasePipe, TranslatePipe, VnIcon, VnOfferCard, VnPublishButton],
  templateUrl: './vn-product-card.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductCard {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly list = inject(productSynchronizer).offers;
  private readonly servicesSrv = inject(ServicesSrv);
  private readonly outsideStates = inject(OutsideStates);

  readonly product = input.required<ConfigurableProduct>();
  readonly mayEdit = input.required<boolean>();

  protected readonly title = computed(() => offerTitle(this.product()));
  protected readonly picture = mdiImageEditOutline;

  /**
   * Waits for the server before it touches the list, so a failed request leaves the old status in
   * place and the error reaches the caller. The list receives just the id and the new status.
   */
  protected readonly publish: Publish<ConfigurableProduct> = async ({ id }, action, status) => {
    await this.servicesSrv.publishConfigurableProduct(id, action);
    this.list.change({ id, status });
  };

  protected view(): void {
    this.outsideStates.open('frandoliProductDetail', { productId: this.product().id });
  }

  protected edit(): void {
    // Reads the input at the moment of the click, so the dialog gets the product as the card shows
    // it then.
    const product = this.product();
    void this.dialogBoxService.open(() => import('./editor/vn-edit-product').then((m) => m.VnEditProduct), {
      product,
    });
  }

  protected changePicture(): void {
    const product = this.product();
    void this.dialogBoxService.open(() => import('./vn-product-image').then((m) => m.VnProductImage), {
      product,
    });
  }
}
