import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { mdiPlus } from '@mdi/js';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { focusBeside } from '../../../ui/focus-beside';
import { VnIcon } from '../../../ui/vn-icon';
import { ListedFile, UploadList } from './upload-list';
import { VnUploadedFile } from './vn-uploaded-file';

/** The files of a message with their upload progress, and a button to add more. */
@Component({
  selector: 'vn-upload-list',
  imports: [TranslatePipe, VnIcon, VnUploadedFile],
  templateUrl: './vn-upload-list.html',
  styleUrl: './vn-upload-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUploadList {
  readonly list = input.required<UploadList>();

  protected readonly isForVideo = computed(() => this.list().use() === 'video');
  protected readonly plus = mdiPlus;

  protected pick(input: HTMLInputElement): void {
    this.list().add([...(input.files ?? [])]);
    // Without this, choosing the same file again would fire no `change` event.
    input.value = '';
  }

  protected remove(file: ListedFile, row: Element): void {
    const restoreFocus = focusBeside(row);
    this.list().remove(file);
    void restoreFocus();
  }
}
