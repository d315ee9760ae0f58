import { Injectable, inject } from '@angular/core';

import type { ConfigurableProduct, CourseForm, ProductForm } from '../../../contract/store';
import { BoxSyncService } from '../../core/box-sync-service';
import { isAsWritten } from '../../core/merge-changes';
import { Create, CreateOnce } from '../../core/once';
import { withNewPictures } from './new-pictures';
import { OfferValues, offerValues } from './offer-values';
import { ServicesSrv } from './services-srv';
import type { StoreLists } from './store-lists';

/** Saves courses and products, and updates the list of the open box. */
@Injectable({ providedIn: 'root' })
export class OfferWriting {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly servicesSrv = inject(ServicesSrv);

  creation<Values extends OfferValues<'title'>>(
    boxId: number,
    lists: StoreLists,
    formOf: (values: Values) => CourseForm | ProductForm,
  ): Create<Values, ConfigurableProduct> {
    // If the response gets lost, `CreateOnce` looks for the new course or product in the list of the box. Load all of it,
    // since its order is unknown.
    const once = new CreateOnce<Values, ConfigurableProduct>(
      async () => (await this.servicesSrv.getConfigurableProductList(boxId, {})).data,
      (offer, values) => isAsWritten(storedValues(offer), values),
    );
    return async (values) => {
      const created = await once.run(values, () => this.servicesSrv.createConfigurable(formOf(values)));
      if (this.isHere(created.record)) {
        lists.offers.add(created.record);
        lists.lastSeller.set(values.provider_id);
      }
      return created;
    };
  }

  /**
   * Saves a changed course or product, which `boxId` has listed. `formOf` builds the request from the latest stored version,
   * so that changes by other users are kept.
   */
  async change(
    offer: ConfigurableProduct,
    boxId: number,
    lists: StoreLists,
    formOf: (stored: ConfigurableProduct) => CourseForm | ProductForm,
  ): Promise<void> {
    const stored = await this.find(offer, boxId);
    const saved = await this.servicesSrv.updateConfigurableProduct(offer.id, formOf(stored));
    lists.offers.change(withNewPictures(saved));
  }

  /**
   * Returns the latest version of a course or product. Loads the whole list of `boxId`, which has shown it, since no other
   * response is sure to contain all fields. Nobody can delete an offer, so a list without it isn't complete.
   */
  async find(offer: ConfigurableProduct, boxId: number): Promise<ConfigurableProduct> {
    const { data } = await this.servicesSrv.getConfigurableProductList(boxId, {});
    return data.find(({ id }) => id === offer.id) ?? offer;
  }

  /**
   * Whether the course or product belongs to the open box. The user may have opened another box while it was being
   * saved.
   */
  isHere({ context_id }: ConfigurableProduct): boolean {
    return context_id === this.openBox()?.objid;
  }
}

const storedValues = (offer: ConfigurableProduct) => ({
  ...offerValues({}, offer),
  byCourier: offer.allow_any_caps === 1,
});
