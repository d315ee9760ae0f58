/*
 * Edits one role or attribute, or creates one if none is passed in. The form's state lives in
 * `editing`, whose callbacks turn a record into form values and hand finding, changing and
 * creating to the `Traits` service that the opener supplies. These requests share one place, made
 * of the training ids and the dialog's category. The pickers get their doc types from the open
 * category service and their people from a search, and write their choice back through `choose`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { NamedDocType } from '../../../../contract/training';
import { membersAsBefore } from '../../../core/merge-changes';
import type { Identified } from '../../../core/merged';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnField } from '../../../ui/forms/vn-field';
import { VnPicker } from '../../../ui/picker/vn-picker';
import { VnLoading } from '../../../ui/vn-loading';
import { OpenTrainingIds } from '../../open-training-ids';
import { pickableItem } from '../../registry/item-name';
import { KmxEmployeesService } from '../../registry/kmx-employees-service';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { pickableDocType } from '../pickable-doc-type';
import { labelsFor } from '../registry-labels';
import { VnNoCategory, dialogCategory } from '../vn-no-category';
import type { Trait, TraitPlace, TraitValues } from './trait';
import type { Traits } from './traits';

/** Creates or edits a role or an attribute: which documents it requires, and from which it exempts. */
@Component({
  selector: 'vn-trait-dialog',
  imports: [TranslatePipe, VnControl, VnDialog, VnEditing, VnField, VnLoading, VnNoCategory, VnPicker],
  templateUrl: './vn-trait-dialog.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTraitDialog {
  private readonly kmxEmployeesService = inject(KmxEmployeesService);
  /**
   * Copied once, so that all requests of this dialog use the ids from when it opened.
   */
  private readonly appIds = inject(OpenTrainingIds).copy();
  private readonly translations = inject(Translations);

  readonly traits = input.required<Traits>();
  /** The role or attribute to edit. If missing, the dialog creates a new one. */
  readonly trait = input<Trait>();
  readonly closed = output<unknown>();

  protected readonly open = inject(KmxCoursesSynchService);
  protected readonly category = dialogCategory(this.trait);
  /**
   * Needs a category. It is computed lazily, so it isn't evaluated until one of the callbacks
   * below reads it.
   */
  private readonly place = computed<TraitPlace>(() => ({ ...this.appIds, category: this.category()! }));
  protected readonly editing = new Editing<TraitValues, Trait | undefined>({
    // Role 12 and attribute 12 get different keys through the tab name. A new record has no id, so
    // its key names the category instead, such as "of category 5".
    key: (trait) => `${this.traits().tab} ${trait?.id ?? `of category ${this.category()?.id}`}`,
    record: this.trait,
    // Missing lists become empty ones, so the form can't tell them from lists without members.
    // `Traits.change` therefore sends just the fields that differ from these values. `employees`
    // stays undefined if the traits don't name people.
    values: (trait) => ({
      title: trait?.title ?? '',
      courses: trait?.courses ?? [],
      exclude_courses: trait?.exclude_courses ?? [],
      employees: this.traits().namesPeople ? (trait?.employees ?? []) : undefined,
    }),
    name: ({ title }) => title,
    labels: () => ({
      title: this.traits().canBeRenamed ? this.traits().texts.title : 'fixed',
      courses: 'TRAINING.DOC_TYPE',
      exclude_courses: 'TRAINING.EXCLUDE_DOC_TYPE',
      employees: this.people(),
    }),
    find: (trait) => this.traits().find(trait, this.place()),
    change: (before, after, trait) => this.traits().change(trait, before, after, this.place()),
    // The returned function keeps the place from this moment and one `CreateOnce`, which repeated
    // attempts through it share.
    create: () => this.traits().creation(this.place()),
    outcome: { underWay: 'TRAINING.SAVING_TYPE', done: 'TRAINING.SAVED_TYPE' },
  });

  /** Subtitle with the edited role or attribute and the category. */
  protected readonly about = computed(() => {
    // Without a trait, the empty array in the next line vanishes in `flat()`, so no separator
    // precedes the category. With the title "Welder", the subtitle starts with "Welder · ".
    const category = `${this.translations.get('TRAINING.IN_CATEGORY')} ${this.category()?.title ?? ''}`;
    return [this.trait()?.title ?? [], category].flat().join(' · ');
  });
  /**
   * Undefined until the doc types are known, which differs from an empty list.
   */
  protected readonly docTypes = computed<readonly NamedDocType[] | undefined>(() => {
    const { place_id } = this.appIds;
    return this.open.docTypes.known()?.map(({ id, title }) => ({ id, title, place_id }));
  });
  protected readonly people = computed(() => labelsFor(this.open.registryType()).items);

  protected readonly docType = pickableDocType;
  protected readonly findPeople = (text: string) =>
    this.kmxEmployeesService.getEmployees(text, this.appIds, this.category()?.id);
  protected readonly person = pickableItem;

  constructor() {
    void this.open.docTypes.load();
  }

  protected choose<Name extends 'courses' | 'exclude_courses' | 'employees'>(
    name: Name,
    picked: readonly Identified[],
  ): void {
    // Writes just the named list, for example `{ courses: [...] }`. The fallback covers
    // `employees`, which is undefined for traits that don't name people.
    this.editing.write({ [name]: membersAsBefore<Identified>(this.editing.before()[name] ?? [], picked) });
  }
}
