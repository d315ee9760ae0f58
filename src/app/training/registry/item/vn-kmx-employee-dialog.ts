/*
 * Connects a form, whose fields come from a schema, with the registry. The form state in `editing`
 * holds flat texts by key; the computed signals choose what the template shows of them, and ticks
 * are written back into them. Finding, creating and changing records is left to ItemWriting, with
 * the same app ids throughout.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { NewEmployeeSchema } from '../../../../contract/training';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnTick } from '../../../ui/forms/vn-tick';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { OpenTrainingIds } from '../../open-training-ids';
import { DescribedField, VnDescribedFields } from '../fields/vn-described-fields';
import { itemName } from '../item-name';
import {
  ItemValues,
  WrittenItem,
  contractKey,
  isShown,
  itemOf,
  labelsOf,
  valuesOf,
  wholeItem,
} from './item-values';
import { ItemWriting } from './item-writing';

/** Creates or edits a person or thing in a registry. The service defines the fields. */
@Component({
  selector: 'vn-kmx-employee-dialog',
  imports: [CapitalPipe, TranslatePipe, VnDescribedFields, VnDialog, VnEditing, VnTick],
  templateUrl: './vn-kmx-employee-dialog.html',
  styleUrl: './vn-kmx-employee-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxEmployeeDialog {
  private readonly itemWriting = inject(ItemWriting);
  /**
   * Copied once when the dialog is constructed, so the search, the request and the key all use the
   * same ids.
   */
  private readonly appIds = inject(OpenTrainingIds).copy();

  readonly schema = input.required<NewEmployeeSchema>();
  /** The person or thing to edit. If missing, the dialog creates a new one. */
  readonly item = input<WrittenItem>();
  readonly closed = output<unknown>();

  /**
   * A required input can't be read during construction, so these functions read the schema only
   * when called. `record` takes the signal itself, so `item` must be declared above.
   */
  protected readonly editing = new Editing<ItemValues, WrittenItem | undefined>({
    // Item 7 in the app 'school' gets 'item 7 of school'. Without an id that part stays empty, so
    // all new items of an app share one key.
    key: (item) => `item ${item?.id ?? ''} of ${this.appIds.app_uid}`,
    record: this.item,
    values: (item) => valuesOf(this.schema(), item),
    name: (values) => itemName(itemOf(this.schema(), values)),
    labels: () => labelsOf(this.schema()),
    notice: (isNew) => (isNew ? 'PHRASE.CREATED_NEW_EMPLOYEE_MSG' : 'PHRASE.UPDATED_EMPLOYEE_MSG'),
    find: async (item) => {
      const latest = await this.itemWriting.find(item, this.appIds);
      return latest && wholeItem(this.schema(), latest);
    },
    // Nobody can delete a person or thing. If the search for its name finds nothing, that proves nothing.
    isGone: async () => false,
    // The item only serves to find the latest record, by id or else by names and tax code. What is
    // sent comes from the values.
    change: (before, after, item) => this.itemWriting.change(this.schema(), item, before, after, this.appIds),
    // Each call of `creation` makes its own CreateOnce, so repeated attempts share it only through
    // the same returned function.
    create: () => this.itemWriting.creation(this.schema(), this.appIds),
  });
  /**
   * Hidden fields are left out here but stay in the values, so itemFrom still sends them.
   */
  protected readonly fields = computed<readonly DescribedField[]>(() =>
    this.schema()
      .users.filter(isShown)
      .map(({ key, placeholder, required }) => ({
        key,
        label: placeholder,
        required,
        // Other systems identify people by their tax code, so it can't be changed.
        isFixed: key === 'tax_code' && !!this.editing.record(),
      })),
  );
  /**
   * The keys must be those of valuesOf: an option with the value 'c' is ticked under 'contract c'.
   */
  protected readonly contracts = computed(() => {
    const { type, value } = this.schema().contact_types;
    return type === 'checkbox'
      ? value.map((option) => ({ key: contractKey(option), label: option.label }))
      : undefined;
  });
  /**
   * Like itemFrom, this treats any status other than 'REMOVED' as active, even a missing one.
   */
  protected readonly isActive = computed(() => this.editing.values()['status'] !== 'REMOVED');

  protected tick(contract: string, isChosen: boolean): void {
    // Unticked must be the empty text: itemFrom keeps each contract whose text isn't empty, so '0'
    // or 'false' would still count as chosen.
    this.editing.write({ [contract]: isChosen ? '1' : '' });
  }
}
