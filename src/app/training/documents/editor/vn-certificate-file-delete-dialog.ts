import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { Certificate } from '../../../../contract/training';

@Component({
  selector: 'vn-certificate-file-delete-dialog',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCertificateFileDeleteDialog {
  readonly certificate = input.required<Certificate>();
  readonly closed = output<unknown>();
}
