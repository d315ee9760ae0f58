/*
 * Turns a file chosen in one of three cloud drives into the link data that a message carries. A
 * new attachment asks the drive's picker at once, while one from a draft rebuilds the file from
 * its stored fields. Both sources meet in one computed file, from which completeness, the choice
 * between picture and document, and the outgoing data are derived.
 */
import { computed, inject } from '@angular/core';

import { Loading } from '../../../core/loading';
import { fromElsewhere } from '../../../session/failure-styles';
import { ENVIRONMENT_GLOBALS } from '../../../startup/environment-globals';
import { Translations } from '../../../startup/translations';
import type { Extradata } from '../../../stores/message-service';
import type { Attachment } from '../attachment';
import type { AttachmentTab } from '../attachment-kinds';
import { pickFromDropbox } from './dropbox';
import { pickFromGoogleDrive } from './google-drive';
import { pickFromOneDrive } from './onedrive';
import { PickedFile, extensionOf } from './picked-file';
import { VnCloudAttachedData } from './vn-cloud-attached-data';

const pickers = {
  dropbox: pickFromDropbox,
  googledrive: pickFromGoogleDrive,
  onedrive: pickFromOneDrive,
};

/** A file in a cloud drive. The message only links to it. */
export class DriveFile implements Attachment {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly translations = inject(Translations);
  private readonly drive: keyof typeof pickers;
  private readonly kept?: PickedFile;

  readonly editor = VnCloudAttachedData;
  readonly picking = new Loading<PickedFile | undefined>();
  /**
   * A cancelled picker answers `undefined`, so the file from the draft stays.
   */
  readonly file = computed(() => this.picking.answer() ?? this.kept);

  constructor(kept: Extradata | undefined, tab: AttachmentTab) {
    // The cast holds because `attachmentKinds` loads this class only for the three kinds that are
    // keys of `pickers`.
    this.drive = tab as keyof typeof pickers;
    if (kept?.['link']) {
      const name = String(kept['filename']);
      this.kept = {
        name,
        link: String(kept['link']),
        preview: String(kept['res_link'] ?? ''),
        extension: extensionOf(name),
      };
    } else if (!kept) {
      this.pick();
    }
  }

  get extracontent(): 'media' | 'files' {
    return this.isPicture() ? 'media' : 'files';
  }

  /**
   * Opens the file picker of the drive. A new attachment does this at once. The editor also has a button for it, since
   * the user may have closed the picker, or the browser may have blocked it.
   */
  pick(): void {
    const picked = () => pickers[this.drive](this.settings);
    void this.picking.ask(() => fromElsewhere(picked(), this.translations.get('NOTIFICATIONS.ON_ERROR')));
  }

  isComplete(): boolean {
    return this.file() !== undefined;
  }

  isEmpty(): boolean {
    return !this.isComplete();
  }

  /**
   * Needs a file, so check `isEmpty()` or `isComplete()` first. `Noce.JPG` from Dropbox gets the
   * type `dropbox-image` and the content `media`. `Noce.pdf` gets `dropbox` and `files` without
   * `res_link`, so a draft restores it with an empty preview.
   */
  extradata(): Extradata {
    const { link, name, preview } = this.file()!;
    const common = { content: this.extracontent, link, title: name, filename: name };
    if (!this.isPicture()) {
      return { type: this.drive, ...common };
    }
    // A missing preview is `''`, which `??` would let through.
    const picture = preview || link;
    return { type: `${this.drive}-image`, ...common, res_link: picture, preview_link: picture };
  }

  private isPicture(): boolean {
    return /^(png|jpe?g|gif|bmp)$/i.test(this.file()?.extension ?? '');
  }
}
