import { ChangeDetectionStrategy, Component } from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';
import { VnIcon } from './vn-icon';
import { VnToasts } from './vn-toasts';

/** Shows the toasts of `ToastService`, below the header. Those of `ToasterService` are in `vn-toasts`. */
@Component({
  selector: 'vn-top-toasts',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-toasts.html',
  styleUrls: ['./vn-toasts.scss', './vn-top-toasts.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTopToasts extends VnToasts {}
