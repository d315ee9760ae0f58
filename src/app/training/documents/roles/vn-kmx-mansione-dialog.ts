/*
 * Opens the shared trait dialog with the roles service. It passes no `trait`, so the shared dialog
 * creates a role instead of editing one, and its `closed` event is passed on to the opener.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { CreateData } from '../../../core/create-data';
import { Roles } from './roles';
import { VnTraitDialog } from './vn-trait-dialog';

/** Dialog that creates a job role, and says which documents it requires. */
@Component({
  selector: 'vn-kmx-mansione-dialog',
  imports: [VnTraitDialog],
  template: '<vn-trait-dialog [traits]="traits" (closed)="closed.emit($event)" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxMansioneDialog {
  readonly data = input<CreateData>();
  readonly closed = output<unknown>();

  protected readonly traits = inject(Roles);
}
