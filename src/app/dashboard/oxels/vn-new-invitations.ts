/*
 * Shows a link with the number of unanswered invitations while at least one of them is newer than
 * the last closing. It also needs a truthy number of Oxels or a failed request for it, so an
 * answer of 0 keeps the notice away. The closed ids live in the root service `NewInvitations` and
 * outlast this component, whereas `OxelFigures` comes from the dashboard around it. The host with
 * the role `status` stays in place while the notice comes and goes.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiClose, mdiEmailOutline } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { focusBeside } from '../../ui/focus-beside';
import { VnIcon } from '../../ui/vn-icon';
import { OxelFigures } from '../welcome/oxel-figures';
import { NewInvitations } from './new-invitations';

/** Notice of unanswered invitations, which the user can close. */
@Component({
  selector: 'vn-new-invitations',
  imports: [RouterLink, TranslatePipe, VnIcon],
  template: `
    @if (invitations.areNews() && (oxels.answer() || oxels.failure())) {
      <div class="notice">
        <a class="vn-plain" [routerLink]="invitations.address">
          <vn-icon [path]="icons.invitation" />
          <span>
            {{ 'INSIDE_PAGE.SUMMARY_OXEL.YOU_HAVE' | translate }}{{ invitations.count() }}
            <b>{{ invitations.text() | translate }}</b>
          </span>
        </a>
        <button
          type="button"
          class="vn-icon-button"
          [attr.aria-label]="
            ('VERBS.CLOSE' | translate) + ': ' + ('INSIDE_PAGE.SUMMARY_OXEL.BOXINVITATION' | translate)
          "
          (click)="close()"
        >
          <vn-icon [path]="icons.close" />
        </button>
      </div>
    }
  `,
  styleUrl: './vn-new-invitations.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'status' },
})
export class VnNewInvitations {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly invitations = inject(NewInvitations);
  /** The notice waits for the number of Oxels: without any, `vn-no-oxel` shows the invitations instead. */
  protected readonly oxels = inject(OxelFigures).oxels;
  protected readonly icons = { close: mdiClose, invitation: mdiEmailOutline };

  /**
   * Calls `focusBeside` first, while the button is still rendered, and its returned function only
   * after the notice has been closed. With invitations 3 and 5 closed, a later 8 brings the notice
   * back, and it then counts all three.
   */
  protected close(): void {
    const goOn = focusBeside(this.host);
    this.invitations.close();
    void goOn();
  }
}
