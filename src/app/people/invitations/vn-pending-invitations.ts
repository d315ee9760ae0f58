import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Who was invited into a box and has not answered yet. */
@Component({
  selector: 'vn-pending-invitations',
  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPendingInvitations {
  readonly contextId = input.required<number>();
  readonly isRow = input(false);
}
