import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { Certificate } from '../../../../contract/training';
import type { CreateData } from '../../../core/create-data';

@Component({
  selector: 'vn-certificate-dialog',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCertificateDialog {
  readonly data = input<CreateData>();
  /** The one to change; none creates some. */
  readonly certificate = input<Certificate>();
  readonly closed = output<unknown>();
}
