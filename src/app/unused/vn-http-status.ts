import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';
import { check } from '../ui/icons';
import { CapitalPipe } from '../ui/text/capital-pipe';
import { VnIcon } from '../ui/vn-icon';

/** State of a request. If several flags are set, the first one in this order counts. */
export interface HttpStatus {
  progress?: boolean;
  error?: boolean;
  success?: boolean;
  message?: string;
}

/**
 * Shows the state of a request in one line. Forms with a `vn-save-bar` don't need this, since the bar shows the state.
 */
@Component({
  selector: 'vn-http-status',
  imports: [CapitalPipe, TranslatePipe, VnIcon],
  template: `
    @let status = httpStatus();
    @let failed = !status.progress && status.error;
    <!-- One element for all states: screen readers announce changes in a live region, but not always a new region. -->
    <p [attr.role]="failed ? 'alert' : 'status'">
      @if (status.progress) {
        <span class="vn-spinner"></span>
        <span [class.vn-unseen]="!status.message">{{ status.message || ('VERBS.LOADING' | translate) }}</span>
      } @else if (failed) {
        {{ status.message || ('NOTIFICATIONS.ON_ERROR' | translate) }}
      } @else if (status.success) {
        <vn-icon [path]="icon" />
        <strong>{{ 'MISC.SUCCESS' | translate | capital }}</strong>
        {{ status.message }}
      }
    </p>
  `,
  styles: `
    p {
      display: flex;
      align-items: center;
      gap: 0.5rem;
      margin: 0;
      font: var(--mat-sys-body-medium);

      &[role='alert'] {
        color: var(--mat-sys-error);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnHttpStatus {
  readonly httpStatus = input.required<HttpStatus>();

  protected readonly icon = check;
}
