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

/** Saves courses and products, and updates the list of the open box. */
@Injectable({ providedIn: 'root' })
export class OfferWriting {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly servicesSrv = inject(ServicesSrv);

  /** Returns the function with which a newly opened form creates its offer. Retries never create a second one. */
  creation(boxId: number, lists: StoreLists): Create<CourseForm | ProductForm, ConfigurableProduct> {
    // After a lost response, the new offer is searched in this list. It includes the contexts below the box, where the
    // service may place a new course.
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

  /** `formOf` receives the offer as it is stored now, so that it can keep changes by others. */
  async change(
    offer: ConfigurableProduct,
    lists: StoreLists,
    formOf: (stored: ConfigurableProduct) => CourseForm | ProductForm,
  ): Promise<void> {
    const checkSession = holdSession();
    const stored = (await this.find(offer)) ?? offer;
    checkSession();
    const saved = await this.servicesSrv.updateConfigurableProduct(offer.id, formOf(stored));
    lists.offers.change(withNewPictures(saved));
  }

  /** Returns the stored version of an offer. Only the list of its box is sure to contain all fields. */
  async find({ id, context_id }: ConfigurableProduct): Promise<ConfigurableProduct | undefined> {
    const { data } = await this.servicesSrv.getConfigurableProductList(context_id, {});
    return data.find((offer) => sameId(offer.id, id));
  }

  /** Whether the offer belongs to the open box. The user may have opened another one, which has a list of its own. */
  isHere({ context_id }: ConfigurableProduct): boolean {
    return sameId(context_id, this.openBox()?.objid);
  }
}
