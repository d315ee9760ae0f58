/*
 * Offers a user without Oxels one of two views. Unanswered invitations win as soon as there are
 * any; the plain prompt to create an Oxel waits until the request for invitations has succeeded or
 * failed, so that it doesn't flash up before them. Until then the host is empty but keeps its
 * minimum height. Both views report the wish for a new Oxel to the parent, which has to act on it.
 */
import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiEmailOutline, mdiHexagonOutline } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { NewInvitations } from './new-invitations';

/** Shown to users without any Oxel: they can accept an invitation or create an Oxel. */
@Component({
  selector: 'vn-no-oxel',
  imports: [RouterLink, TranslatePipe, VnEmpty],
  template: `
    @if (invitations.count() > 0) {
      <vn-empty
        [icon]="icons.invitation"
        [heading]="
          ('INSIDE_PAGE.SUMMARY_OXEL.YOU_HAVE' | translate) +
          invitations.count() +
          ' ' +
          (invitations.text() | translate)
        "
        [text]="'MISC.BEGIN_INVITED' | translate"
      >
        <a class="vn-button" [routerLink]="invitations.address">{{ 'MISC.SEE_INVITATIONS' | translate }}</a>
        <button type="button" class="vn-button quiet" (click)="createWanted.emit()">
          {{ 'PHRASE.LABEL_1004' | translate }}
        </button>
      </vn-empty>
    } @else if (invitations.haveCome()) {
      <vn-empty
        [icon]="icons.oxel"
        [heading]="'PHRASE.LABEL_1002' | translate"
        [text]="'PHRASE.LABEL_1003' | translate"
      >
        <button type="button" class="vn-button" (click)="createWanted.emit()">
          {{ 'PHRASE.LABEL_1004' | translate }}
        </button>
      </vn-empty>
    }
  `,
  styles: `
    :host {
      display: grid;
      min-height: 22rem;
      border-radius: var(--mat-sys-corner-extra-large);
      background: var(--vn-brand-mist);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNoOxel {
  /**
   * Reads the count and not `areNews`, so invitations whose notice the user has closed still
   * appear here.
   */
  protected readonly invitations = inject(NewInvitations);
  /**
   * Carries no value, since the buttons of both views ask for the same thing.
   */
  readonly createWanted = output();

  protected readonly icons = { invitation: mdiEmailOutline, oxel: mdiHexagonOutline };
}
