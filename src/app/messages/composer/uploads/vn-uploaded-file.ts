import {
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  input,
  output,
  signal,
  computed,
} from '@angular/core';

import { ObjectStorage } from '../../../core/uploads/object-storage';
import { VnUploadRow } from '../../../ui/attachments/vn-upload-row';
import { VnIcon } from '../../../ui/vn-icon';
import type { ListedFile } from './upload-list';

/** A file that is attached to the message being written, with a preview if it is a picture. */
@Component({
  selector: 'vn-uploaded-file',
  imports: [VnIcon, VnUploadRow],
  templateUrl: './vn-uploaded-file.html',
  styleUrl: './vn-uploaded-file.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUploadedFile {
  private readonly storage = inject(ObjectStorage);
  private readonly address = signal('');

  readonly file = input.required<ListedFile>();
  readonly removed = output();

  /** Whether the browser can't display the picture, as with some camera formats. */
  protected readonly isUnreadable = signal(false);
  protected readonly picture = computed(() => (this.isUnreadable() ? '' : this.address()));

  constructor() {
    effect((onCleanup) => {
      const { kind, upload, fileKey } = this.file();
      if (kind.shownAs !== 'picture') {
        return;
      }
      if (upload) {
        const address = URL.createObjectURL(upload.file);
        onCleanup(() => URL.revokeObjectURL(address));
        this.address.set(address);
      } else {
        this.storage.readAddress(fileKey()!).then(
          (address) => this.address.set(address),
          () => undefined,
        );
      }
    });
  }
}
