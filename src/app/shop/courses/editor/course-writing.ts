import { Injectable, inject } from '@angular/core';

import type { ConfigurableProduct, CourseForm } from '../../../../contract/store';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { Create } from '../../../core/once';
import { updated } from '../../../session/filled';
import { BoxesSynchronizer } from '../../../stores/boxes-synchronizer';
import { textsBy } from '../../offers/language-texts';
import { OfferWords, offerBesideOthers, offerFields, offerWords } from '../../offers/offer-words';
import { OfferWriting } from '../../offers/offer-writing';
import { servicesSynchronizer } from '../../offers/store-lists';

/** Empty texts of a course. `description` has no field in the form; an existing one is kept. */
const NO_TEXTS = { title: '', summary: '', description: '' };

export interface CourseWords extends OfferWords<keyof typeof NO_TEXTS> {
  acceptedRule: CourseForm['acceptedRule'];
}

/** Returns the values that the course form starts with. */
export const courseWords = (course?: ConfigurableProduct): CourseWords => ({
  // No response contains the summary of an existing course.
  ...offerWords<keyof typeof NO_TEXTS>(course ? { ...NO_TEXTS, summary: undefined } : NO_TEXTS, course),
  acceptedRule: 'yes',
});

/** Creates and changes courses. If the service has created a context for a new course, an event informs other views. */
@Injectable()
export class CourseWriting {
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly lists = inject(servicesSynchronizer);
  private readonly offerWriting = inject(OfferWriting);
  private readonly boxId = Number(inject(BoxSyncService).value()?.objid);
  private readonly offer = this.offerWriting.creation(this.boxId, this.lists, (words: CourseWords) =>
    courseForm(words, this.boxId),
  );

  readonly create: Create<CourseWords, ConfigurableProduct> = async (written) => {
    const { thing: course, words } = await this.offer(written);
    if (!this.offerWriting.isHere(course)) {
      this.boxesSynchronizer.broadcast('contextPlaced', { id: course.context_id });
    }
    // The response lacks the summary. If the user goes on editing the course, it would seem empty.
    const texts = textsBy(course.text.languages, (language) =>
      updated(words.texts[language], course.text[language] ?? {}),
    );
    return { thing: { ...course, text: { ...course.text, ...texts } }, words };
  };

  /** Saves a course without moving it to another context. */
  change(before: CourseWords, after: CourseWords, course: ConfigurableProduct): Promise<void> {
    return this.offerWriting.change(course, this.lists, (stored) => {
      const words = offerBesideOthers(before, after, courseWords(stored));
      return courseForm({ ...words, acceptedRule: 'no' }, stored.context_id);
    });
  }
}

const courseForm = (words: CourseWords, boxId: number): CourseForm => ({
  product: offerFields(words, boxId),
  acceptedRule: words.acceptedRule,
});
