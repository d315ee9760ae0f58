import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { ConfigurableProduct, CourseForm, StoreCategory } from '../../../../contract/store';
import { appAddress } from '../../../core/app-address';
import { COURSES, appWith } from '../../../core/apps';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { CreateData } from '../../../core/create-data';
import { StateRouter } from '../../../session/state-router';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { CapitalPipe, capital } from '../../../ui/text/capital-pipe';
import { VnAvatar } from '../../../ui/vn-avatar';
import { offerLabels } from '../../offers/offer-labels';
import { servicesSynchronizer } from '../../offers/store-lists';
import { VnCategoryField } from '../../offers/vn-category-field';
import { VnLanguageTexts } from '../../offers/vn-language-texts';
import { FOR_A_SELLER, VnOfferForm } from '../../offers/vn-offer-form';
import { VnTextsIn } from '../../offers/vn-texts-in';
import { takeNewSeller } from '../../sellers/way-back';
import { CourseValues, CourseWriting, courseValues } from './course-writing';

const LONGEST_SUMMARY = 200;
/**
 * When the summary has only this many characters left, screen readers begin to announce the number, in steps of ten.
 */
const NEAR_END = 20;

const placements: readonly { rule: CourseForm['acceptedRule']; text: TextKey }[] = [
  { rule: 'yes', text: 'PHRASE.LABEL_236' },
  { rule: 'no', text: 'PHRASE.LABEL_237' },
];

/** Dialog that creates a course, an event, an exam or a membership in the open box. */
@Component({
  selector: 'vn-edit-course',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnAvatar,
    VnCategoryField,
    VnControl,
    VnDialog,
    VnField,
    VnLanguageTexts,
    VnOfferForm,
    VnTextsIn,
  ],
  providers: [CourseWriting],
  templateUrl: './vn-edit-course.html',
  styleUrl: './vn-edit-course.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditCourse {
  private readonly courseWriting = inject(CourseWriting);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  readonly data = input<CreateData>();
  readonly closed = output<unknown>();

  protected readonly app = appWith(COURSES);
  protected readonly box = inject(BoxSyncService).value;
  protected readonly lists = inject(servicesSynchronizer);
  protected readonly newSeller = takeNewSeller(this.app);

  protected readonly editing = new Editing<CourseValues, ConfigurableProduct | undefined>({
    key: () => `course in ${this.box()?.objid}`,
    // The course, if it was already saved when the user left this dialog to create a seller. It is then changed instead
    // of created a second time.
    record: () => this.newSeller?.offer,
    values: courseValues,
    name: ({ texts, default_language }) => texts[default_language].title,
    labels: () => ({
      ...offerLabels(
        { title: 'NOUNS.TITLE', summary: 'NOUNS.SUMMARY' },
        this.lists.providers.answer(),
        this.translations,
      ),
      acceptedRule: 'fixed',
    }),
    create: () => this.courseWriting.create,
    change: (before, after, course) => this.courseWriting.change(before, after, course),
  });

  protected readonly placements = placements;
  protected readonly longestSummary = LONGEST_SUMMARY;

  protected readonly categoryName = ({ id, name }: StoreCategory): string => {
    const key = `MISC.PRODUCT_CAT_${id}` as TextKey;
    const translated = this.translations.get(key);
    return translated === key ? name : capital(translated.toLowerCase());
  };

  protected remaining(summary = ''): string {
    return this.remainingText(LONGEST_SUMMARY - summary.length);
  }

  protected nearEnd(summary = ''): string {
    const remaining = LONGEST_SUMMARY - summary.length;
    return remaining > NEAR_END ? '' : this.remainingText(Math.ceil(remaining / 10) * 10);
  }

  /**
   * Closes the dialog and opens the box in which the service has placed the new course. If the user leaves to create a
   * seller, the page for that opens instead.
   */
  protected end(reason: unknown): void {
    const course = this.editing.record();
    this.closed.emit(undefined);
    if (course && reason !== FOR_A_SELLER) {
      void this.stateRouter.goTo(appAddress(course.context_id, this.app.uri));
    }
  }

  private remainingText(remaining: number): string {
    return `${remaining} ${this.translations.get('MISC.LEFT_OF_200')}`;
  }
}
