import { Injectable, inject } from '@angular/core';

import type { ConfigurableProduct, CourseForm } from '../../../../contract/store';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { Create } from '../../../core/once';
import { BoxesSynchronizer } from '../../../stores/boxes-synchronizer';
import { OfferWords, OfferWriting, offerFields } from '../../offers/offer-writing';
import { ServicesSrv } from '../../offers/services-srv';
import { servicesSynchronizer } from '../../offers/store-lists';

export interface CourseWords extends OfferWords<'title' | 'summary'> {
  acceptedRule: CourseForm['acceptedRule'];
}

/** Offers a course in the open box, once for each dialog, and tells what came with it. */
@Injectable()
export class CourseWriting {
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly offerWriting = inject(OfferWriting);
  private readonly servicesSrv = inject(ServicesSrv);
  private readonly boxId = Number(inject(BoxSyncService).value()?.objid);
  private readonly offer = this.offerWriting.creation(this.boxId, inject(servicesSynchronizer));

  readonly create: Create<CourseWords, ConfigurableProduct> = async (words, arrived) => {
    const course = await this.offer(courseForm(words, this.boxId), arrived);
    if (!this.offerWriting.isHere(course)) {
      this.boxesSynchronizer.broadcast('contextPlaced', { id: course.context_id });
    }
    return course;
  };

  /** It stays where it is. */
  change({ id, context_id }: ConfigurableProduct, words: CourseWords): Promise<ConfigurableProduct> {
    const form = courseForm({ ...words, acceptedRule: 'no' }, context_id);
    return this.servicesSrv.updateConfigurableProduct(id, form);
  }
}

const courseForm = (words: CourseWords, boxId: number): CourseForm => ({
  product: { ...offerFields(words, boxId), description: {} },
  acceptedRule: words.acceptedRule,
});
