import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** Saves a card with the service. Closed with the one that can be paid with, be it new or known already. */
@Component({
  selector: 'vn-cc-manager',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCCManager {
  /** Whose card it is; the user's own without one. */
  readonly orgId = input<number>();
  readonly closed = output<{ id: number } | undefined>();
}
