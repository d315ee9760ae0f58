import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import { Loading } from '../core/loading';
import { TranslatePipe } from '../startup/translate-pipe';

/** Stands where an answer will appear: it is on its way, or it failed, and then it can be asked for again. */
@Component({
  selector: 'vn-loading',
  imports: [TranslatePipe],
  templateUrl: './vn-loading.html',
  styleUrl: './vn-loading.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLoading {
  readonly of = input.required<Loading<unknown>>();
  /** Asking again may not help: what stands inside leads elsewhere. */
  readonly hasOtherWay = input(false);
}
