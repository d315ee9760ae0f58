import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { fileKind } from '../../../ui/attachments/file-kinds';
import { VnAttachmentPicture } from '../../../ui/attachments/vn-attachment-picture';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import type { DriveFile } from './drive-file';

/** Shows the file picked from a cloud drive, and a button that opens the file picker. */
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
  /** URL of the preview, for pictures only. For other files, drives send just an icon of the file type or nothing. */
  protected readonly picture = computed(() =>
    this.kind().shownAs === 'picture' ? this.attachment().file()!.preview : '',
  );
}
