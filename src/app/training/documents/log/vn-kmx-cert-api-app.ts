import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { BoxSyncService } from '../../../core/box-sync-service';
import { VnNoAccess } from '../vn-no-access';
import { VnApiLog } from './vn-api-log';

/** Tab with the log of external interfaces. The log is only requested if the user may edit the box. */
@Component({
  selector: 'vn-kmx-cert-api-app',
  imports: [VnApiLog, VnNoAccess],
  template: `
    @if (mayEdit()) {
      <vn-api-log />
    } @else {
      <vn-no-access />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      flex-direction: column;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCertApiApp {
  private readonly openBox = inject(BoxSyncService).value;

  protected readonly mayEdit = computed(() => this.openBox()?.edit === '1');
}
