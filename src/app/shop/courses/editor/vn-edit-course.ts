import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  afterRenderEffect,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';

import type { ConfigurableProduct, CourseForm } from '../../../../contract/store';
import { appAddress } from '../../../core/app-address';
import { COURSES, appWith } from '../../../core/apps';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { CreateData } from '../../../core/create-data';
import { hasCreatePermission } from '../../../core/open-box';
import { StateRouter } from '../../../session/state-router';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnField } from '../../../ui/forms/vn-field';
import { CapitalPipe, capital } from '../../../ui/text/capital-pipe';
import { VnAvatar } from '../../../ui/vn-avatar';
import { VnLoading } from '../../../ui/vn-loading';
import { servicesSynchronizer } from '../../offers/store-lists';
import { VnLanguageTexts } from '../../offers/vn-language-texts';
import { VnTextsIn } from '../../offers/vn-texts-in';
import { VnSellerChoice } from '../../sellers/vn-seller-choice';
import { keepWayBack, takeNewSeller } from '../../sellers/way-back';
import { CourseWords, CourseWriting } from './course-writing';

const LONGEST_SUMMARY = 200;
/** Whoever listens hears how many characters are left when it gets tight, and then at every tenth. */
const NEAR_END = 20;

const placements: readonly { rule: CourseForm['acceptedRule']; text: TextKey }[] = [
  { rule: 'yes', text: 'PHRASE.LABEL_236' },
  { rule: 'no', text: 'PHRASE.LABEL_237' },
];

/** Offers a course, an event, an exam or a membership in the open box. */
@Component({
  selector: 'vn-edit-course',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnAvatar,
    VnControl,
    VnDialog,
    VnEditing,
    VnField,
    VnLanguageTexts,
    VnLoading,
    VnSellerChoice,
    VnTextsIn,
  ],
  providers: [CourseWriting],
  templateUrl: './vn-edit-course.html',
  styleUrl: './vn-edit-course.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditCourse {
  private readonly courseWriting = inject(CourseWriting);
  private readonly injector = inject(Injector);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);
  private readonly newSeller = takeNewSeller();

  readonly data = input<CreateData>();
  readonly closed = output<unknown>();

  private readonly sellerChoice = viewChild(VnSellerChoice);
  private readonly first = viewChild<ElementRef<HTMLElement>>('first');

  protected readonly box = inject(BoxSyncService).value;
  /** An address may lead anybody here. Whoever has begun to write is left in peace. */
  protected readonly mayCreate = linkedSignal<boolean, boolean>({
    source: () => hasCreatePermission(this.box() ?? {}),
    computation: (may, before) => may || !!before?.value,
  });
  protected readonly lists = inject(servicesSynchronizer);
  protected readonly hasFirstStep = computed(() => !this.data()?.isForced || !!this.newSeller);
  protected readonly isAtSellers = linkedSignal(() => this.hasFirstStep());

  protected readonly editing = new Editing<CourseWords, ConfigurableProduct | undefined>({
    key: () => `course in ${this.box()?.objid}`,
    thing: () => undefined,
    words: () => ({
      provider_id: undefined,
      category_id: '',
      languages: ['it'],
      default_language: 'it',
      texts: { it: { title: '', summary: '' }, en: { title: '', summary: '' } },
      acceptedRule: 'yes',
    }),
    name: ({ texts, default_language }) => texts[default_language].title,
    create: () => (words) => this.courseWriting.create(words),
    change: (_, words, course) => this.courseWriting.change(course, words),
  });

  protected readonly categories = computed(() =>
    this.lists.categories.answer()?.map(({ id, name }) => {
      const key = `MISC.PRODUCT_CAT_${id}` as TextKey;
      const known = this.translations.get(key);
      return { id: String(id), name: known === key ? name : capital(known.toLowerCase()) };
    }),
  );
  protected readonly placements = placements;
  protected readonly longestSummary = LONGEST_SUMMARY;

  constructor() {
    if (this.newSeller) {
      // The list from before doesn't know them.
      this.lists.providers.clear();
      // After the words from before, which are given back when the form begins.
      afterNextRender(() => this.chooseSeller(this.newSeller));
    }
    this.lists.prepare();
    afterRenderEffect(() => {
      if (!this.isAtSellers()) {
        this.first()?.nativeElement.focus();
      }
    });
  }

  /** Nobody misses that choice alone: it doesn't count as something unsaved. */
  protected chooseSeller(provider_id: number | undefined): void {
    this.editing.before.update((before) => ({ ...before, provider_id }));
    this.editing.write({ provider_id });
  }

  protected goBack(): void {
    this.isAtSellers.set(true);
    afterNextRender(() => this.sellerChoice()?.focus(), { injector: this.injector });
  }

  protected remaining(summary: string): string {
    return this.leftWords(LONGEST_SUMMARY - summary.length);
  }

  protected nearEnd(summary: string): string {
    const left = LONGEST_SUMMARY - summary.length;
    return left > NEAR_END ? '' : this.leftWords(Math.ceil(left / 10) * 10);
  }

  /** What was written waits for the way back, also through a reload. */
  protected becomeSeller(): void {
    this.editing.unsaved.keep(true);
    const uid = this.box()!.objid;
    keepWayBack({
      state: { name: 'vontrelApp.context.subapp' },
      toParams: { type: 'context', uid, appname: appWith(COURSES).uri, subappname: 'new' },
    });
    this.closed.emit(undefined);
  }

  /** To the box in which the service has placed the course, if there is one. */
  protected end(): void {
    const course = this.editing.thing();
    this.closed.emit(undefined);
    if (course) {
      void this.stateRouter.goTo(appAddress(course.context_id, appWith(COURSES).uri));
    }
  }

  private leftWords(left: number): string {
    return `${left} ${this.translations.get('MISC.LEFT_OF_200')}`;
  }
}
