import { Injectable, inject } from '@angular/core';

import type { ConfigurableProduct, CourseForm } from '../../../../contract/store';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { Create } from '../../../core/once';
import { BoxesSynchronizer } from '../../../stores/boxes-synchronizer';
import { OfferWords, offerBesideOthers, offerFields, offerWords } from '../../offers/offer-words';
import { OfferWriting } from '../../offers/offer-writing';
import { servicesSynchronizer } from '../../offers/store-lists';

/** Nobody describes a course here. A description stays where there is one. */
const NO_TEXTS = { title: '', summary: '', description: '' };

export interface CourseWords extends OfferWords<keyof typeof NO_TEXTS> {
  acceptedRule: CourseForm['acceptedRule'];
}

/** What stands in the form of a course. */
export const courseWords = (course?: ConfigurableProduct): CourseWords => ({
  ...offerWords(NO_TEXTS, course),
  acceptedRule: 'yes',
});

/** Offers a course in the open box, once for each dialog, and tells what came with it. */
@Injectable()
export class CourseWriting {
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly lists = inject(servicesSynchronizer);
  private readonly offerWriting = inject(OfferWriting);
  private readonly boxId = Number(inject(BoxSyncService).value()?.objid);
  private readonly offer = this.offerWriting.creation(this.boxId, this.lists);

  readonly create: Create<CourseWords, ConfigurableProduct> = async (words, arrived) => {
    const course = await this.offer(courseForm(words, this.boxId), arrived);
    if (!this.offerWriting.isHere(course)) {
      this.boxesSynchronizer.broadcast('contextPlaced', { id: course.context_id });
    }
    return course;
  };

  /** It stays where it is. */
  change(before: CourseWords, after: CourseWords, course: ConfigurableProduct): Promise<void> {
    return this.offerWriting.change(course, this.lists, (now) => {
      const words = offerBesideOthers(before, after, courseWords(now), NO_TEXTS);
      return courseForm({ ...words, acceptedRule: 'no' }, now.context_id);
    });
  }
}

const courseForm = (words: CourseWords, boxId: number): CourseForm => ({
  product: offerFields(words, boxId),
  acceptedRule: words.acceptedRule,
});
