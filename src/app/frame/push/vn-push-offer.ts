import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatMenuItem } from '@angular/material/menu';

import { TranslatePipe } from '../../startup/translate-pipe';
import { PushPermission } from './push-permission';

/**
 * Part of a menu with a button that turns on notifications. Only for browsers that ask for permission after a click and
 * not by themselves.
 */
@Component({
  selector: 'vn-push-offer',
  imports: [MatMenuItem, TranslatePipe],
  template: `
    @if (permission.isOffered()) {
      <div role="group" aria-labelledby="vn-push-offer">
        <p id="vn-push-offer">{{ 'MISC.PUSH_OFFER' | translate }}</p>
        <button mat-menu-item class="accept" (click)="permission.settle(true)">
          {{ 'MISC.PUSH_ACCEPT' | translate }}
        </button>
        <button mat-menu-item (click)="permission.settle(false)">
          {{ 'MISC.PUSH_DECLINE' | translate }}
        </button>
      </div>
    }
  `,
  styles: `
    div {
      display: grid;
      grid-template-columns: 1fr auto;
      margin: 0 0.75rem 0.5rem;
      border-radius: var(--mat-sys-corner-medium);
      background: var(--vn-brand-mist);
    }

    p {
      grid-column: 1 / -1;
      margin: 0.75rem 0.75rem 0;
      font: var(--mat-sys-body-medium);
    }

    .accept {
      --mat-menu-item-label-text-color: var(--mat-sys-primary);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPushOffer {
  protected readonly permission = inject(PushPermission);
}
