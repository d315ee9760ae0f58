import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiEyeOffOutline } from '@mdi/js';

import type { ContentItem } from '../../../../contract/attachments';
import { webAddress } from '../../../core/web-address';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { ItemDownloads, fileOf } from './item-downloads';

/** Stands for what cannot be shown here, with the way to it. */
@Component({
  selector: 'vn-no-preview',
  imports: [TranslatePipe, VnEmpty],
  templateUrl: './vn-no-preview.html',
  styleUrl: './vn-no-preview.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNoPreview {
  private readonly downloads = inject(ItemDownloads);

  readonly item = input.required<ContentItem>();
  /** Says why, where the reason is known. */
  readonly reason = input<string>();

  protected readonly icon = mdiEyeOffOutline;
  protected readonly name = computed(() => this.item().filename || this.item().title);
  protected readonly hasFile = computed(() => fileOf(this.item()) !== undefined);
  protected readonly elsewhere = computed(() => webAddress(this.item().link));
  protected readonly isUnderWay = computed(() => this.downloads.isUnderWay(this.item()));

  protected download(): void {
    void this.downloads.download(this.item());
  }
}
