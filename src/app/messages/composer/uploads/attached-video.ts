/*
 * Wraps an `UploadList` for one video as an attachment of a message. The message stores the key of
 * the uploaded file, and `latest` gets a URL for that key on request.
 */
import { inject } from '@angular/core';

import type { UploadedFile } from '../../../../contract/attachments';
import { ObjectStorage } from '../../../core/uploads/object-storage';
import type { Extradata } from '../../../stores/message-service';
import type { Attachment } from '../attachment';
import { UploadList } from './upload-list';
import { VnAttachMedia } from './vn-attach-media';

/** A single video file. */
export class AttachedVideo implements Attachment {
  private readonly storage = inject(ObjectStorage);

  readonly editor = VnAttachMedia;
  readonly extracontent = 'media';
  readonly files: UploadList;

  constructor(kept?: Extradata) {
    const { file_key, filename } = (kept ?? {}) as Partial<UploadedFile>;
    // The list of a draft has one entry at most, so a fixed id is enough. If the key or the name
    // is missing, the list starts empty.
    this.files = new UploadList('video', file_key && filename ? [{ id: 1, file_key, filename }] : []);
  }

  isComplete(): boolean {
    return this.files.finished().length > 0;
  }

  isEmpty(): boolean {
    return !this.isComplete();
  }

  extradata(): Extradata {
    // Needs a finished upload, since destructuring the first entry of an empty list throws. Check
    // `isComplete` before.
    const [{ file_key, filename }] = this.files.finished();
    return { type: 'video-file', content: this.extracontent, filename, file_key };
  }

  /** Returns the signed URL from which the service fetches the video. It expires soon. */
  async latest({ file_key }: Extradata): Promise<Partial<Extradata>> {
    return { link: await this.storage.readAddress(String(file_key)) };
  }
}
