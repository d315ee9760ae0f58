import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiEyeOffOutline } from '@mdi/js';

import type { ContentItem } from '../../../../contract/attachments';
import { webAddress } from '../../../core/web-address';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { fileKind } from '../../../ui/attachments/file-kinds';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { ItemDownloads, fileOf } from '../../items/item-downloads';

/** Stands for what cannot be shown here, with the way to it. */
@Component({
  selector: 'vn-no-preview',
  imports: [TranslatePipe, VnEmpty],
  templateUrl: './vn-no-preview.html',
  styleUrls: ['./slide.scss', './vn-no-preview.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNoPreview {
  /** None where a message is looked at as a whole. */
  readonly item = input<ContentItem>();
  /** It came with nothing. */
  readonly isEmpty = input(false);
  /** Says why, where the reason is known. */
  readonly reason = input<string>();

  protected readonly downloads = inject(ItemDownloads);
  protected readonly fileOf = fileOf;
  protected readonly icon = computed(() => {
    const item = this.item();
    return item ? fileKind(item).icon : mdiEyeOffOutline;
  });
  protected readonly elsewhere = computed(() => webAddress(this.item()?.link ?? ''));
}
