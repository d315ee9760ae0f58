/*
 * Shows who sent an invitation and what it leads into, with two buttons that pass the answer to
 * `received`. The line keeps no state of its own: `received` tells whether this invitation is
 * being answered, which dims the line, and whether any answer is under way, which marks both
 * buttons as disabled. `VnListed` gets no `address`, so the name is plain text and only the
 * buttons react.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { mdiDeleteOutline } from '@mdi/js';

import type { ReceivedInvitation } from '../../../contract/invitations';
import type { ReceivedInvitations } from '../../people/invitations/received-invitations';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnListed } from './vn-listed';

/** Line of an invitation, with buttons to accept and decline it. */
@Component({
  selector: 'vn-listed-invitation',
  imports: [TranslatePipe, VnIcon, VnListed],
  template: `
    @let name = invitation().from_name;
    <vn-listed
      [class.vn-resting]="received().isAnswering(invitation())"
      [name]="{ whole: name, shown: name }"
      [details]="[into()]"
      [image]="invitation().from_img"
    >
      <div class="answers">
        <button
          type="button"
          class="vn-button quiet"
          [attr.aria-label]="('MISC.ACCEPT' | translate) + ': ' + into().whole"
          [attr.aria-disabled]="received().areBusy() || null"
          (click)="received().accept(invitation())"
        >
          {{ 'MISC.ACCEPT' | translate }}
        </button>
        @let decline = ('MISC.DECLINE' | translate) + ': ' + into().whole;
        <button
          type="button"
          class="vn-icon-button"
          [attr.aria-label]="decline"
          [attr.aria-disabled]="received().areBusy() || null"
          [title]="decline"
          (click)="received().decline(invitation())"
        >
          <vn-icon [path]="icon" />
        </button>
      </div>
    </vn-listed>
  `,
  styles: `
    .answers {
      display: flex;
      gap: 0.5rem;
      align-items: center;
    }

    .vn-button {
      min-height: 2rem;
      padding: 0 0.875rem;
      text-transform: uppercase;
      background: var(--vn-brand-mist);
    }

    .vn-icon-button {
      margin-right: -0.5rem;
      color: var(--mat-sys-on-surface-variant);
    }

    @container (max-width: 24rem) {
      vn-listed {
        flex-wrap: wrap;
        gap: 0 0.75rem;
        align-content: center;
      }

      .answers {
        flex-basis: 100%;
        margin-left: 3rem;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListedInvitation {
  /**
   * Handed to `received` as the same object in `isAnswering`, `accept` and `decline`, so that one
   * line can be told from the others.
   */
  readonly invitation = input.required<ReceivedInvitation>();
  /** Accepts and declines invitations, one at a time. */
  readonly received = input.required<ReceivedInvitations>();

  /**
   * Also ends the labels of both buttons, since "Accept" alone would sound the same on every line.
   * For example, place "Garden" and group "Village" give "Garden in Village".
   */
  protected readonly into = computed(() => {
    const { place_name, group_name } = this.invitation();
    const whole = `${place_name} in ${group_name}`;
    // Both forms are equal, so this text is never cut by characters.
    return { whole, shown: whole };
  });
  /**
   * A template can read only members of its class, so the imported icon needs a field.
   */
  protected readonly icon = mdiDeleteOutline;
}
