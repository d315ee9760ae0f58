import { Injectable, inject } from '@angular/core';

import type { ConfigurableProduct, CourseForm } from '../../../../contract/store';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { Create } from '../../../core/once';
import { updated } from '../../../session/with-defaults';
import { BoxesSynchronizer } from '../../../stores/boxes-synchronizer';
import { textsBy } from '../../offers/language-texts';
import { OfferValues, mergeOfferChanges, offerFields, offerValues } from '../../offers/offer-values';
import { OfferWriting } from '../../offers/offer-writing';
import { servicesSynchronizer } from '../../offers/store-lists';

/** Empty texts of a course. `description` has no field in the form; an existing one is kept. */
const NO_TEXTS = { title: '', summary: '', description: '' };

export interface CourseValues extends OfferValues<keyof typeof NO_TEXTS> {
  acceptedRule: CourseForm['acceptedRule'];
}

/** Returns the values that the course form starts with. */
export const courseValues = (course?: ConfigurableProduct): CourseValues => ({
  // No response contains the summary of an existing course.
  ...offerValues<keyof typeof NO_TEXTS>(course ? { ...NO_TEXTS, summary: undefined } : NO_TEXTS, course),
  acceptedRule: 'yes',
});

/** Creates and changes courses. If the service has created a context for a new course, an event informs other views. */
@Injectable()
export class CourseWriting {
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly lists = inject(servicesSynchronizer);
  private readonly offerWriting = inject(OfferWriting);
  private readonly boxId = Number(inject(BoxSyncService).value()?.objid);
  private readonly offer = this.offerWriting.creation(this.boxId, this.lists, (values: CourseValues) =>
    courseForm(values, this.boxId),
  );

  readonly create: Create<CourseValues, ConfigurableProduct> = async (written) => {
    const { record: course, values } = await this.offer(written);
    if (!this.offerWriting.isHere(course)) {
      this.boxesSynchronizer.broadcast('contextPlaced', { id: course.context_id });
    }
    // The response lacks the summary. If the user goes on editing the course, it would seem empty.
    const texts = textsBy(course.text.languages, (language) =>
      updated(values.texts[language], course.text[language] ?? {}),
    );
    return { record: { ...course, text: { ...course.text, ...texts } }, values };
  };

  /** Saves a course without moving it to another context. */
  change(before: CourseValues, after: CourseValues, course: ConfigurableProduct): Promise<void> {
    return this.offerWriting.change(course, this.boxId, this.lists, (stored) => {
      const now = courseValues(stored);
      const values = mergeOfferChanges(before, after, now);
      // Only this form knows a summary that it has just saved.
      const known = textsBy(values.languages, (language) => ({
        ...now.texts[language],
        summary: before.texts[language]?.summary,
      }));
      return courseForm({ ...values, acceptedRule: 'no' }, stored.context_id, known);
    });
  }
}

const courseForm = (values: CourseValues, boxId: number, stored?: CourseValues['texts']): CourseForm => ({
  product: offerFields(values, boxId, stored),
  acceptedRule: values.acceptedRule,
});
