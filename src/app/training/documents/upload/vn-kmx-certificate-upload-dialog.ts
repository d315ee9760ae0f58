import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { Certificate } from '../../../../contract/training';

@Component({
  selector: 'vn-kmx-certificate-upload-dialog',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCertificateUploadDialog {
  /** One, or several that get the same file. */
  readonly certificates = input.required<readonly Certificate[]>();
  readonly type = input.required<'single' | 'multiple'>();
  readonly closed = output<unknown>();
}
