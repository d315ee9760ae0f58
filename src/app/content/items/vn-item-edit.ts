/*
 * Connects the general `Editing` form with the requests of `ContentService` for one item. File
 * names are completed on the way to the service, so the form itself keeps what the user typed.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { Editing } from '../../ui/forms/editing';
import { VnEditing } from '../../ui/forms/vn-editing';
import { ContentService, ItemValues, SharedItem, itemLabels } from '../content-service';
import { hasFilename } from './item-kinds';
import { settledName } from './settled-name';
import { VnItemFields } from './vn-item-fields';

/** Dialog for editing the title, description and file name of a picture, a video or a document. */
@Component({
  selector: 'vn-item-edit',
  imports: [TranslatePipe, VnDialog, VnEditing, VnItemFields],
  templateUrl: './vn-item-edit.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnItemEdit {
  private readonly contentService = inject(ContentService);

  readonly item = input.required<SharedItem & ItemValues>();
  readonly closed = output<unknown>();

  protected readonly editing = new Editing<ItemValues, SharedItem & ItemValues>({
    key: ({ type, id }) => `${type} ${id}`,
    record: this.item,
    // Pictures and videos get no `filename` key at all, so that the form has no such field for
    // them.
    values: ({ type, title, description, filename }) =>
      hasFilename(type) ? { filename, title, description } : { title, description },
    name: ({ title, filename }) => title || filename || '',
    labels: itemLabels,
    find: (item) => this.contentService.find(item),
    isGone: (item) => this.contentService.dropIfGone(item),
    // Both states are completed in the same way, so that a missing extension alone doesn't count
    // as a change. The item is overlaid with the values from before the edit.
    change: (before, after) =>
      this.contentService.describe({ ...this.item(), ...this.settled(before) }, this.settled(after), {
        filename: this.settledName,
      }),
  });

  /**
   * An arrow function, because it is handed to `describe` without its object. A missing name
   * becomes an empty one. With "bozza.dwg" as the item's file name, "Pianta" becomes "Pianta.dwg".
   */
  private readonly settledName = (name: unknown): string => settledName(String(name ?? ''), this.item());

  /**
   * Values without a file name pass through unchanged, so that no empty `filename` is added to
   * them.
   */
  private settled(values: ItemValues): ItemValues {
    const { filename } = values;
    return filename === undefined ? values : { ...values, filename: this.settledName(filename) };
  }
}
