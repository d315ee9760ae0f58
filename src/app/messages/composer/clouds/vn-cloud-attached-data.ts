import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { mdiEyeOffOutline } from '@mdi/js';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnAttachmentPicture } from '../../../ui/attachments/vn-attachment-picture';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import type { DriveFile } from './drive-file';

/** What was picked from a drive. Until then, the way to its picker. */
@Component({
  selector: 'vn-cloud-attached-data',
  imports: [TranslatePipe, VnAttachmentPicture, VnIcon, VnLoading],
  templateUrl: './vn-cloud-attached-data.html',
  styleUrl: './vn-cloud-attached-data.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCloudAttachedData {
  readonly attachment = input.required<DriveFile>();

  /** Of other files a drive has pictures of their kind, at best. */
  protected readonly picture = computed(() => {
    const { extension, preview } = this.attachment().file()!;
    return /^(jpe?g|png|bmp|gif|svg)$/i.test(extension) ? preview : '';
  });
  protected readonly noPreview = mdiEyeOffOutline;
}
