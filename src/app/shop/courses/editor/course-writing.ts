import { Injectable, inject } from '@angular/core';

import type { Language } from '../../../../contract/basics';
import type { ConfigurableProduct, CourseForm } from '../../../../contract/store';
import { BoxSyncService } from '../../../core/box-sync-service';
import { sameId } from '../../../core/ids';
import { CreateOnce } from '../../../core/once';
import { BoxesSynchronizer } from '../../../stores/boxes-synchronizer';
import { LanguageTexts, textsToSend } from '../../offers/language-texts';
import { ServicesSrv } from '../../offers/services-srv';
import { servicesSynchronizer } from '../../offers/store-lists';

export interface CourseWords {
  /** Nobody yet, when that was left open. */
  provider_id: number | undefined;
  category_id: string;
  languages: readonly Language[];
  default_language: Language;
  texts: LanguageTexts<{ title: string; summary: string }>;
  acceptedRule: CourseForm['acceptedRule'];
}

const NEWEST = { page: 1, per_page: 20 };

/** Offers a course in the open box, once for each dialog, and tells what came with it. */
@Injectable()
export class CourseWriting {
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly lists = inject(servicesSynchronizer);
  private readonly servicesSrv = inject(ServicesSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly boxId = Number(this.openBox()?.objid);
  /** The list tells of what lies deeper as well. */
  private readonly createOnce = new CreateOnce<ConfigurableProduct>(
    async () => (await this.servicesSrv.getConfigurableProductList(this.boxId, NEWEST)).data,
  );

  async create(words: CourseWords): Promise<ConfigurableProduct> {
    const form = this.form(words, this.boxId);
    const { default_language, title, category_id } = form.product;
    const course = await this.createOnce.run(
      form,
      () => this.servicesSrv.createConfigurable(form),
      ({ text, ...row }) =>
        sameId(row.category_id, category_id) && text[default_language]?.title === title[default_language],
    );
    // Another box may have opened meanwhile, with a list of its own.
    if (sameId(course.context_id, this.openBox()?.objid)) {
      this.lists.offers.add(course);
    } else {
      this.boxesSynchronizer.broadcast('contextPlaced', { id: course.context_id });
    }
    return course;
  }

  /** It stays where it is. */
  change({ id, context_id }: ConfigurableProduct, words: CourseWords): Promise<ConfigurableProduct> {
    return this.servicesSrv.updateConfigurableProduct(
      id,
      this.form({ ...words, acceptedRule: 'no' }, context_id),
    );
  }

  private form(words: CourseWords, context_id: number): CourseForm {
    const { provider_id, category_id, default_language, languages, texts, acceptedRule } = words;
    const product = {
      ...textsToSend(texts, languages),
      default_language,
      description: {},
      category_id: Number(category_id),
      provider_id,
      context_id,
    };
    return { product, acceptedRule };
  }
}
