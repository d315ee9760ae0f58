import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { MorvikUserHours } from '../../../../contract/morvik';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import type { MorvikSrv } from '../morvik-srv';

/** When an operator began and ended on a day. */
@Component({
  selector: 'vn-user-on-off',
  imports: [VnDialog],
  template: `<vn-dialog closable [heading]="user().userName" (closed)="closed.emit($event)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUserOnOff {
  readonly user = input.required<MorvikUserHours>();
  readonly day = input.required<string>();
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();
}
