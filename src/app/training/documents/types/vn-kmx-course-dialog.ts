/*
 * Connects the form for a doc type to the code that loads and saves it. `Editing` holds the values
 * of the form and calls back into `DocTypeWriting` to find, change or create, while `valuesOf`
 * supplies the initial values. Two further requests only support the form: the registry's schema
 * decides whether a percentage is asked for, and the first issues are the doc types that a renewal
 * can refer to.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';

import type { DocType, EmployeeSchemaView, NamedDocType } from '../../../../contract/training';
import type { CreateData } from '../../../core/create-data';
import { Loading } from '../../../core/loading';
import { membersAsBefore } from '../../../core/merge-changes';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { IgnoreMouseWheel } from '../../../ui/forms/ignore-mouse-wheel';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnField } from '../../../ui/forms/vn-field';
import { VnPicker } from '../../../ui/picker/vn-picker';
import { VnLoading } from '../../../ui/vn-loading';
import { OpenTrainingIds } from '../../open-training-ids';
import { EmployeeSchema } from '../../registry/employee-schema';
import { KmxCoursesService } from '../kmx-courses-service';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { pickableDocType } from '../pickable-doc-type';
import { VnNoCategory, dialogCategory } from '../vn-no-category';
import { DocTypeChoice } from './doc-type-choice';
import { AREAS, DocTypeValues, docTypeLabels, valuesOf } from './doc-type-values';
import { DocTypeWriting } from './doc-type-writing';

/** Creates a doc type, or changes one. */
@Component({
  selector: 'vn-kmx-course-dialog',
  imports: [
    IgnoreMouseWheel,
    TranslatePipe,
    VnControl,
    VnDialog,
    VnEditing,
    VnField,
    VnLoading,
    VnNoCategory,
    VnPicker,
  ],
  templateUrl: './vn-kmx-course-dialog.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCourseDialog {
  private readonly docTypeWriting = inject(DocTypeWriting);
  private readonly kmxCoursesService = inject(KmxCoursesService);
  /**
   * Copied once when the dialog is created, so all its requests use the same ids even if another
   * app is opened behind it.
   */
  private readonly appIds = inject(OpenTrainingIds).copy();
  private readonly translations = inject(Translations);

  readonly data = input<CreateData>();
  /** The doc type to edit. If missing, the dialog creates a new one. */
  readonly course = input<DocType>();
  readonly closed = output<unknown>();

  protected readonly open = inject(KmxCoursesSynchService);
  protected readonly category = dialogCategory(this.course);

  protected readonly editing = new Editing<DocTypeValues, DocType | undefined>({
    // Doc type 7 gives "doc type 7", and a new one in category 3 gives "doc type of category 3".
    // New doc types have no id yet, so the category tells them apart.
    key: (course) => (course ? `doc type ${course.id}` : `doc type of category ${this.category()?.id}`),
    record: this.course,
    values: valuesOf,
    name: ({ title }) => title,
    // `type` must come after the spread to replace the label there. The function names both
    // options, separated by a slash, and looks them up when it is called, in the language of that
    // moment.
    labels: () => ({
      ...docTypeLabels,
      type: () =>
        `${this.translations.get('PHRASE.LABEL_8044')}/${this.translations.get('PHRASE.LABEL_8045')}`,
    }),
    // These callbacks assert that there is a category, so they may run only once it is known.
    find: (course) => this.docTypeWriting.find(course, this.category()!.id, this.appIds),
    // `Editing` passes the doc type last, whereas `DocTypeWriting` expects it first.
    change: (before, after, course) =>
      this.docTypeWriting.change(course, before, after, this.category()!.id, this.appIds),
    // Hands over the function that `creation` returns, whose memory of earlier attempts lasts as
    // long as `Editing` keeps it.
    create: () => this.docTypeWriting.creation(this.category()!.id, this.appIds),
    outcome: { underWay: 'TRAINING.SAVING_TYPE', done: 'TRAINING.SAVED_TYPE' },
  });

  /**
   * Schema of the registry, which lists the people or things that have the documents. If its modules include shops, the
   * form asks what percentage of the people should have a document of this type.
   */
  protected readonly registry = new Loading<EmployeeSchemaView>();
  /**
   * False until the schema has arrived, and also if its request fails, so the form then doesn't
   * ask for the percentage.
   */
  protected readonly hasShops = computed(() => !!this.registry.answer()?.modules.includes('shop'));
  protected readonly renewable = new DocTypeChoice(
    computed(() => this.category()?.id),
    (category) => this.kmxCoursesService.getFirstIssues(category, this.appIds),
  );
  /** Doc types that the edited doc type can renew. Until they are loaded, those that the page knows are offered. */
  protected readonly firstIssues = computed<readonly NamedDocType[] | undefined>(() =>
    (this.renewable.known() ?? this.open.docTypes.known())
      ?.filter(({ id, type }) => type === 'PRIMO CORSO' && id !== this.course()?.id)
      .map(({ id, title }) => ({ id, title, place_id: this.appIds.place_id })),
  );

  protected readonly areas = Object.entries(AREAS).map(([value, label]) => ({ value, label }));
  protected readonly docType = pickableDocType;

  /**
   * The effect reads `category()` just to run again when the category changes. `untracked` keeps
   * signals that `load` reads from triggering it as well, which could make loading restart itself.
   */
  constructor() {
    const employeeSchema = inject(EmployeeSchema);
    effect(() => {
      this.category();
      untracked(() => this.renewable.load());
    });
    // Independent of the category, so it is requested once, outside the effect.
    void this.registry.ask(() => employeeSchema.getSchemaView(this.appIds));
  }

  /**
   * The picks are matched with the parents from before editing because `changesOf` compares
   * `parents` as JSON. There, a different order alone would count as a change.
   */
  protected choose(picked: readonly NamedDocType[]): void {
    this.editing.write({ parents: membersAsBefore(this.editing.before().parents, picked) });
  }
}
