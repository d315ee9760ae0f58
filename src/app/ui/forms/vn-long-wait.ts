import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';

import type { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BackgroundSending } from '../dialogs/background-sending';

/** Milliseconds after which a request takes longer than usual. */
const USUAL_TIME = 8000;

/**
 * Tells during a long request that it takes longer than usual, and whether the user may leave meanwhile. Create it when
 * the request starts, inside the element with `role="status"` that shows the progress.
 */
@Component({
  selector: 'vn-long-wait',
  imports: [TranslatePipe],
  template: `
    @if (isLong()) {
      <span>{{ 'MISC.LONG_WAIT' | translate }} {{ advice() | translate }}</span>
    }
  `,
  styles: `
    // Wide enough to be read. Where buttons leave less room beside them, the text moves above them.
    span {
      display: block;
      min-width: 14rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLongWait {
  readonly sending = input<Sending>();

  protected readonly isLong = signal(false);
  protected readonly advice = computed(() =>
    this.sending() instanceof BackgroundSending ? 'MISC.LONG_WAIT_CLOSE' : 'MISC.LONG_WAIT_STAY',
  );

  constructor() {
    const timer = setTimeout(() => this.isLong.set(true), USUAL_TIME);
    inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  }
}
