import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { fileKind } from '../../../ui/attachments/file-kinds';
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

  protected readonly kind = computed(() => {
    const { name: filename, extension } = this.attachment().file()!;
    return fileKind({ type: 'internal', filename, extension });
  });
  /** Of other files a drive has pictures of their kind, at best. */
  protected readonly picture = computed(() =>
    this.kind().shownAs === 'picture' ? this.attachment().file()!.preview : '',
  );
}
