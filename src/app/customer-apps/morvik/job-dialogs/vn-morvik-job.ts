import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import type { JobTask } from '../morvik-edit-detail-ctrl';
import type { MorvikSrv } from '../morvik-srv';

/** Creates, changes or removes a job. */
@Component({
  selector: 'vn-morvik-job',
  imports: [VnDialog],
  template: `<vn-dialog closable wide heading="..." (closed)="closed.emit($event)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikJob {
  readonly task = input.required<JobTask>();
  /** Of the box where the dialog was opened. */
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();
}
