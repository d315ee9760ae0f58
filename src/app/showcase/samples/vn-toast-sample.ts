/*
 * Draws a button for each sample toast and passes that toast to ToastService when the button is
 * clicked.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { ToastService } from '../../unused/toasts/toast-service';

/** Buttons that display toasts, since a toast can't be placed on a page. */
@Component({
  selector: 'vn-toast-sample',
  template: `
    @for (toast of toasts; track toast.type) {
      <button type="button" class="vn-button quiet" (click)="toastService.show(toast)">
        {{ toast.type }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 0.5rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnToastSample {
  protected readonly toastService = inject(ToastService);
  /**
   * The types must differ, since the template tracks the buttons by them. As constants, they keep
   * their literal types instead of becoming plain strings.
   */
  protected readonly toasts = [
    { type: 'success', text: 'The kitchen is ready.' },
    { type: 'warning', text: 'The glue is still wet.' },
    { type: 'error', text: 'The table has three legs.' },
  ] as const;
}
