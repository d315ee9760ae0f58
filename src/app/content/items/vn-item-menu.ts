import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';

import type { ContentItem } from '../../../contract/attachments';
import type { Item } from '../../core/content-synchronizer';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnOptionsMenu } from '../../ui/lists/vn-options-menu';

/** A thing that came with a message, as its card or its page knows it. `objid` is the box that it was shared in. */
export type KnownThing = Item &
  Pick<ContentItem, 'title'> &
  Partial<Pick<ContentItem, 'description' | 'filename' | 'content'>> & { objid?: number };

/** The way to change it, for those who may. */
@Component({
  selector: 'vn-item-menu',
  imports: [VnOptionsMenu],
  template: `<vn-options-menu [name]="item().title" (edited)="edit()" (othersWanted)="showOptions()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnItemMenu {
  private readonly dialogBoxService = inject(DialogBoxService);

  readonly item = input.required<KnownThing>();

  protected edit(): void {
    void this.dialogBoxService.showNotBuilt();
  }

  protected showOptions(): void {
    void this.dialogBoxService.showNotBuilt();
  }
}
