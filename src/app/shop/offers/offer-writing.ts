import { Injectable, inject } from '@angular/core';

import type { ConfigurableProduct, CourseForm, ProductForm } from '../../../contract/store';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { Create, CreateOnce } from '../../core/once';
import { holdSession } from '../../session/hold-session';
import { withNewPictures } from './new-pictures';
import { ServicesSrv } from './services-srv';
import type { StoreLists } from './store-lists';

const NEWEST = { page: 1, per_page: 20 };

/** Brings offers to the service and into the list of their box. */
@Injectable({ providedIn: 'root' })
export class OfferWriting {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly servicesSrv = inject(ServicesSrv);

  /** For a form that opens. What it hands back offers something in the box. */
  creation(boxId: number, lists: StoreLists): Create<CourseForm | ProductForm, ConfigurableProduct> {
    // The list tells of what lies deeper as well.
    const createOnce = new CreateOnce<ConfigurableProduct>(
      async () => (await this.servicesSrv.getConfigurableProductList(boxId, NEWEST)).data,
    );
    return async (form, arrived) => {
      const { default_language, title, category_id } = form.product;
      const offer = await createOnce.run(
        form,
        () => this.servicesSrv.createConfigurable(form),
        ({ text, ...row }) =>
          sameId(row.category_id, category_id) && text[default_language]?.title === title[default_language],
        arrived,
      );
      if (this.isHere(offer)) {
        lists.offers.add(offer);
        lists.lastSeller.set(form.product.provider_id);
      }
      return offer;
    };
  }

  /** `formOf` is handed the offer as others have left it by now: their words stay. */
  async change(
    offer: ConfigurableProduct,
    lists: StoreLists,
    formOf: (now: ConfigurableProduct) => CourseForm | ProductForm,
  ): Promise<void> {
    const checkSession = holdSession();
    const now = (await this.find(offer)) ?? offer;
    checkSession();
    const saved = await this.servicesSrv.updateConfigurableProduct(offer.id, formOf(now));
    lists.offers.change(withNewPictures(saved));
  }

  /** As others have left it by now. Only the list of its box tells. */
  async find({ id, context_id }: ConfigurableProduct): Promise<ConfigurableProduct | undefined> {
    const { data } = await this.servicesSrv.getConfigurableProductList(context_id, {});
    return data.find((offer) => sameId(offer.id, id));
  }

  /** Another box may have opened meanwhile, with a list of its own. */
  isHere({ context_id }: ConfigurableProduct): boolean {
    return sameId(context_id, this.openBox()?.objid);
  }
}
