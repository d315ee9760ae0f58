import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';

import type { Sending } from '../core/sending';
import { TranslatePipe } from '../startup/translate-pipe';

/**
 * Submit button of a public form, with a spinner during the request. It is never `disabled`: it would lose the focus,
 * and a click could no longer tell the user what is missing.
 */
@Component({
  selector: 'vn-submit',
  imports: [TranslatePipe],
  template: `
    <button
      type="submit"
      class="vn-button wide"
      [attr.aria-disabled]="incomplete() || sending().underWay() || null"
    >
      <ng-content />
    </button>
    @if (sending().underWay()) {
      <span class="vn-spinner" role="progressbar" [attr.aria-label]="'VERBS.LOADING' | translate"></span>
    }
  `,
  styles: `
    :host {
      display: grid;
      align-items: center;
    }

    button,
    span {
      grid-area: 1 / 1;
    }

    span {
      justify-self: end;
      margin-right: 1.25rem;
      border-color: var(--mat-sys-on-primary);
      border-right-color: transparent;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSubmit {
  readonly sending = input.required<Pick<Sending, 'underWay'>>();
  readonly incomplete = input(false, { transform: booleanAttribute });
}
