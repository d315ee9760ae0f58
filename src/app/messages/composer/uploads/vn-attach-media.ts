/*
 * Hands the files of an attachment to the upload list, which adds and removes entries directly on
 * that same `UploadList` object.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { UploadList } from './upload-list';
import { VnUploadList } from './vn-upload-list';

@Component({
  selector: 'vn-attach-media',
  imports: [VnUploadList],
  template: '<vn-upload-list [list]="attachment().files" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachMedia {
  readonly attachment = input.required<{ files: UploadList }>();
}
