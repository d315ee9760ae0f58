/*
 * Shows a document or report with a name and a colour that depend on its kind. Opening is left to
 * the parent through `opened`, whereas a download is handed to `ProtectedFiles` directly.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { mdiDownload } from '@mdi/js';

import type { Attachment } from '../../../contract/attachments';
import { path } from '../../session/path';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { AboutPipe } from '../text/about-pipe';
import { VnIcon } from '../vn-icon';
import { fileKind, fileTitle } from './file-kinds';
import { ProtectedFiles } from './protected-files';
import { VnFileName } from './vn-file-name';

/**
 * `Extract` keeps the union members whose `type` is listed here. A misspelt name would cause no
 * error but silently leave out that member.
 */
type FileAttachment = Extract<
  Attachment,
  { type: 'internal' | 'dropbox' | 'googledrive' | 'onedrive' | 'power-bi' }
>;

/** Card of a document, which can be opened and downloaded, or of a `power-bi` report. */
@Component({
  selector: 'vn-attachment-file',
  imports: [AboutPipe, TranslatePipe, VnFileName, VnIcon],
  templateUrl: './vn-attachment-file.html',
  styleUrls: ['./attachment.scss', './vn-attachment-file.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.--kind]': 'kind().colour', '[title]': 'name()' },
})
export class VnAttachmentFile {
  private readonly protectedFiles = inject(ProtectedFiles);
  private readonly translations = inject(Translations);

  readonly attachment = input.required<FileAttachment>();
  readonly opened = output();

  protected readonly kind = computed(() => fileKind(this.attachment()));
  protected readonly name = computed(
    () => fileTitle(this.attachment()) || this.translations.get('MISC.UNTITLED'),
  );

  protected readonly download = mdiDownload;

  protected onDownload(): void {
    // Read again instead of using `name`, so that the translated placeholder for untitled files is
    // not passed on as a file name.
    const filename = fileTitle(this.attachment());
    // The result is discarded, so nothing here waits for the download or reacts to its outcome.
    void this.protectedFiles.onFileDownload(path`file/id/${this.attachment().id}`, { title: '', filename });
  }
}
