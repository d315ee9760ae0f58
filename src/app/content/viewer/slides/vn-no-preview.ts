import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiEyeOffOutline } from '@mdi/js';

import type { ContentItem } from '../../../../contract/attachments';
import { webAddress } from '../../../core/web-address';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { fileKind } from '../../../ui/attachments/file-kinds';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { ItemDownloads, fileOf } from '../../items/item-downloads';

/** Shown in place of an item without a preview, with a button to download or open the item. */
@Component({
  selector: 'vn-no-preview',
  imports: [TranslatePipe, VnEmpty],
  templateUrl: './vn-no-preview.html',
  styleUrls: ['./slide.scss', './vn-no-preview.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNoPreview {
  /** The item without a preview. Absent if a message was opened instead of a single item. */
  readonly item = input<ContentItem>();
  /** Whether the opened message has no attachments. */
  readonly isEmpty = input(false);
  /** Why there is no preview, if the reason is known. */
  readonly reason = input<string>();

  protected readonly downloads = inject(ItemDownloads);
  protected readonly fileOf = fileOf;
  protected readonly icon = computed(() => {
    const item = this.item();
    return item ? fileKind(item).icon : mdiEyeOffOutline;
  });
  protected readonly elsewhere = computed(() => webAddress(this.item()?.link ?? ''));
}
