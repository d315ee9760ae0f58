/*
 * Wraps an `UploadList` as an attachment of a message. The list decides whether the files go out
 * as pictures or as documents, and the fields sent are derived from its current state.
 */
import type { UploadedFile } from '../../../../contract/attachments';
import type { Extradata } from '../../../stores/message-service';
import type { Attachment } from '../attachment';
import type { AttachmentTab } from '../attachment-kinds';
import { UploadList } from './upload-list';
import { VnAttachMedia } from './vn-attach-media';

/** Pictures or documents. If a document is among pictures, all of them are sent as documents. */
export class AttachedFiles implements Attachment {
  readonly editor = VnAttachMedia;
  readonly files: UploadList;
  readonly tab: UploadList['use'];

  constructor(kept: Extradata | undefined, tab: AttachmentTab) {
    this.files = new UploadList(
      tab === 'media' ? 'media' : 'ridirer',
      kept?.['attachments'] as UploadedFile[] | undefined,
    );
    // This is the list's own signal, so the type and content that are sent change as soon as a
    // document joins the pictures.
    this.tab = this.files.use;
  }

  get extracontent() {
    return this.tab() === 'media' ? 'media' : 'files';
  }

  isComplete(): boolean {
    // Failed uploads don't prevent sending, but `finished` leaves them out of the message.
    return !this.files.isBusy() && this.files.finished().length > 0;
  }

  isEmpty(): boolean {
    return this.files.finished().length === 0;
  }

  extradata(): Extradata {
    return {
      type: this.tab() === 'media' ? 'image' : 'internal',
      content: this.extracontent,
      attachments: this.files.finished(),
    };
  }
}
