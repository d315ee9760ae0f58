import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { mdiChartBar, mdiDownload, mdiDropbox, mdiGoogleDrive, mdiMicrosoftOnedrive } from '@mdi/js';

import type { Attachment } from '../../../contract/attachments';
import { path } from '../../session/path';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnIcon } from '../vn-icon';
import { ProtectedFiles } from './protected-files';
import { VnAttachmentTitle } from './vn-attachment-title';

type FileAttachment = Extract<
  Attachment,
  { type: 'internal' | 'dropbox' | 'googledrive' | 'onedrive' | 'power-bi' }
>;

const icons: Record<FileAttachment['type'], string> = {
  internal: mdiDownload,
  dropbox: mdiDropbox,
  googledrive: mdiGoogleDrive,
  onedrive: mdiMicrosoftOnedrive,
  'power-bi': mdiChartBar,
};

/** A document, to be looked at or downloaded, or a business report. */
@Component({
  selector: 'vn-attachment-file',
  imports: [TranslatePipe, VnAttachmentTitle, VnIcon],
  templateUrl: './vn-attachment-file.html',
  styleUrls: ['./attachment.scss', './vn-attachment-file.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentFile {
  private readonly protectedFiles = inject(ProtectedFiles);
  private readonly translations = inject(Translations);

  readonly attachment = input.required<FileAttachment>();
  readonly opened = output();

  protected readonly icon = computed(() => icons[this.attachment().type]);
  protected readonly name = computed(() => {
    const attachment = this.attachment();
    const name = attachment.type === 'power-bi' ? attachment.title : attachment.filename;
    return name || this.translations.get('MISC.UNTITLED');
  });

  protected onDownload(): void {
    this.protectedFiles.onFileDownload(path`file/id/${this.attachment().id}`);
  }
}
