/*
 * Shows title and description of the viewer's current item and switches between reading and
 * editing them. The item comes from the `Viewing` that the whole viewer shares, and `editing`
 * passes changed values back to its `describe` method. `VnImageDisplay` reads `isEditing` to stop
 * the arrow keys from changing the item meanwhile.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiArrowLeft, mdiPencilOutline } from '@mdi/js';

import type { ContentItem } from '../../../contract/attachments';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Editing } from '../../ui/forms/editing';
import { VnEditing } from '../../ui/forms/vn-editing';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { ItemValues, itemLabels } from '../content-service';
import { VnItemFields } from '../items/vn-item-fields';
import { Viewing } from './viewing';

/** Title and description of the current item. Users who may edit the item change them here. */
@Component({
  selector: 'vn-item-details',
  imports: [CapitalPipe, TranslatePipe, VnEditing, VnIcon, VnItemFields],
  templateUrl: './vn-item-details.html',
  styleUrl: './vn-item-details.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnItemDetails implements OnInit {
  private readonly injector = inject(Injector);

  readonly closed = output();

  private readonly fields = viewChild(VnItemFields);
  private readonly pencil = viewChild<ElementRef<HTMLElement>>('pencil');

  protected readonly viewing = inject(Viewing);
  protected readonly icons = { back: mdiArrowLeft, edit: mdiPencilOutline };

  readonly isEditing = signal(false);
  readonly editing = new Editing<ItemValues, ContentItem>({
    // The type belongs in the key because items of different types can have the same id. Picture 7
    // gives "details of image 7".
    key: ({ type, id }) => `details of ${type} ${id}`,
    // Needs a current item, as does `describe`, which reads type and id when it is called.
    record: () => this.viewing.current()!,
    values: ({ title, description }) => ({ title, description }),
    name: ({ title }) => title,
    labels: itemLabels,
    change: (before, after) => this.viewing.describe(before, after),
    leave: () => this.edit(false),
  });

  ngOnInit(): void {
    // Input kept from before opens the form again, but only if the user may still edit the item.
    this.isEditing.set(this.viewing.canEdit() && this.editing.unsaved.areKept());
  }

  /**
   * Starts or ends editing. The clicked button disappears, so the focus moves to the first field, or back to the edit
   * button.
   */
  protected edit(isEditing: boolean): void {
    this.isEditing.set(isEditing);
    // The field or button to focus exists only after the next rendering. The injector is passed
    // because this runs outside an injection context.
    afterNextRender(() => (this.fields() ?? this.pencil()?.nativeElement)?.focus(), {
      injector: this.injector,
    });
  }
}
