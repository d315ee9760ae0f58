import { ChangeDetectionStrategy, Component } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnToasts } from '../../ui/vn-toasts';

/** Shows the toasts of `ToastService`, below the header. Those of `ToasterService` are in `vn-toasts`. */
@Component({
  selector: 'vn-top-toasts',
  imports: [TranslatePipe, VnIcon],
  templateUrl: '../../ui/vn-toasts.html',
  styleUrls: ['../../ui/vn-toasts.scss', './vn-top-toasts.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTopToasts extends VnToasts {}
