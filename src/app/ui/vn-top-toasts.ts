import { ChangeDetectionStrategy, Component } from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';
import { VnIcon } from './vn-icon';
import { VnToasts } from './vn-toasts';

/** Toasts at the top of the window, below the header. Those of `vn-toasts` are at the bottom, except on phones. */
@Component({
  selector: 'vn-top-toasts',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-toasts.html',
  styleUrls: ['./vn-toasts.scss', './vn-top-toasts.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTopToasts extends VnToasts {}
