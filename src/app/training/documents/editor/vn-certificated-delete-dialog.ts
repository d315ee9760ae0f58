import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { Certificate } from '../../../../contract/training';

@Component({
  selector: 'vn-certificated-delete-dialog',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCertificatedDeleteDialog {
  readonly certificate = input.required<Certificate>();
  readonly closed = output<unknown>();
}
