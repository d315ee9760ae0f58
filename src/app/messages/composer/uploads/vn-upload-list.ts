import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiPlus } from '@mdi/js';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { focusBeside } from '../../../ui/focus-beside';
import { VnFileButton } from '../../../ui/forms/vn-file-button';
import { withNames } from '../../../ui/say';
import { VnIcon } from '../../../ui/vn-icon';
import { ListedFile, UploadList } from './upload-list';
import { VnUploadedFile } from './vn-uploaded-file';

/** The files of a message with their upload progress, and a button to add more. */
@Component({
  selector: 'vn-upload-list',
  imports: [TranslatePipe, VnFileButton, VnIcon, VnUploadedFile],
  templateUrl: './vn-upload-list.html',
  styleUrl: './vn-upload-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUploadList {
  private readonly translations = inject(Translations);

  readonly list = input.required<UploadList>();

  protected readonly isForVideo = computed(() => this.list().use() === 'video');
  /** Tells screen readers which files are being uploaded, and when they are complete. Progress would be chatter. */
  protected readonly state = computed(() => {
    const { files, finished, isBusy } = this.list();
    const names = isBusy() ? files().map(({ name }) => name) : finished().map(({ filename }) => filename);
    const label = this.translations.get(isBusy() ? 'UPLOADS.UNDER_WAY' : 'UPLOADS.COMPLETE');
    return names.length > 0 ? withNames(label, names) : '';
  });
  protected readonly plus = mdiPlus;

  protected add(files: readonly File[]): void {
    // The button disappears as soon as there is a video.
    const restoreFocus = focusBeside();
    this.list().add(files);
    void restoreFocus();
  }

  protected remove(file: ListedFile, row: Element): void {
    const restoreFocus = focusBeside(row);
    this.list().remove(file);
    void restoreFocus();
  }
}
