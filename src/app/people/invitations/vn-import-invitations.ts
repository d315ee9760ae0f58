import { ChangeDetectionStrategy, Component, output } from '@angular/core';

import { VnDialog } from '../../ui/dialogs/vn-dialog';

/** Invites those who stand in a file that the service has. */
@Component({
  selector: 'vn-import-invitations',
  imports: [VnDialog],
  template: `<vn-dialog closable heading="" (closed)="closed.emit($event)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnImportInvitations {
  readonly closed = output<unknown>();
}
