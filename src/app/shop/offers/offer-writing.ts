import { Injectable, inject } from '@angular/core';

import type { Language } from '../../../contract/basics';
import type { ConfigurableProduct, CourseForm, ProductForm } from '../../../contract/store';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { Create, CreateOnce } from '../../core/once';
import { LanguageTexts, textsToSend } from './language-texts';
import { ServicesSrv } from './services-srv';
import type { StoreLists } from './store-lists';

/** What every form of an offer asks for, with the texts that its kind has in each language. */
export interface OfferWords<Text extends string> {
  /** Nobody yet, when that was left open. */
  provider_id: number | undefined;
  category_id: string;
  languages: readonly Language[];
  default_language: Language;
  texts: LanguageTexts<Readonly<Record<Text, string>>>;
}

/** As they are sent. */
export const offerFields = <Text extends string>(
  { provider_id, category_id, default_language, languages, texts }: OfferWords<Text>,
  context_id: number,
) => ({
  ...textsToSend(texts, languages),
  default_language,
  category_id: Number(category_id),
  provider_id,
  context_id,
});

const NEWEST = { page: 1, per_page: 20 };

/** Brings new offers to the service and into the list of their box. */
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
