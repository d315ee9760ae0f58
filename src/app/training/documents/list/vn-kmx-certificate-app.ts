import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The documents of the open category. */
@Component({
  selector: 'vn-kmx-certificate-app',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCertificateApp {}
