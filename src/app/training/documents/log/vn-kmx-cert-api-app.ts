import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { BoxSyncService } from '../../../core/box-sync-service';
import { VnNoAccess } from '../vn-no-access';
import { VnApiLog } from './vn-api-log';

/**
 * Tab with the log of people whom an external system has sent, but who are missing in the registry. Only users who may
 * edit the box can see it.
 */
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
