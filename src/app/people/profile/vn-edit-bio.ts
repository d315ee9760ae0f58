import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { VnDialog } from '../../ui/dialogs/vn-dialog';

/** How a person presents himself in one Oxel. */
@Component({
  selector: 'vn-edit-bio',
  imports: [VnDialog],
  template: `<vn-dialog closable heading="" (closed)="closed.emit(undefined)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditBio {
  /** The person's. */
  readonly uid = input.required<string>();
  /** Any box of the Oxel. */
  readonly contextId = input.required<number>();
  /** The title as it was saved, '' when the bio was deleted. */
  readonly closed = output<{ title: string } | undefined>();
}
