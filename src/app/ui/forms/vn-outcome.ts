import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnHoldFocus } from '../dialogs/vn-hold-focus';
import { CapitalPipe } from '../text/capital-pipe';
import type { Outcome } from './editing';

let outcomes = 0;

/** Stands in the place of a form that was sent: what becomes of it, until the user has read that. */
@Component({
  selector: 'vn-outcome',
  imports: [CapitalPipe, TranslatePipe],
  template: `
    @let failure = sending().failure();
    @let isUnderWay = sending().underWay();
    @if (isUnderWay) {
      <progress [attr.aria-labelledby]="id"></progress>
    }
    <!-- One and the same: screen readers tell what changes, not always what is new. -->
    @let told = (isUnderWay ? words().underWay : words().done) | translate;
    <p [id]="id" [attr.role]="failure ? 'alert' : 'status'">{{ failure?.error ?? told }}</p>
    @if (!isUnderWay) {
      @if (failure) {
        <button type="button" class="vn-button quiet" (click)="refused.emit()">
          {{ 'NOUNS.BACK' | translate | capital }}
        </button>
      }
      <button type="button" class="vn-button" (click)="read.emit()">{{ 'VERBS.CLOSE' | translate }}</button>
    }
  `,
  styleUrl: './vn-outcome.scss',
  hostDirectives: [VnHoldFocus],
  host: { role: 'group', '[attr.aria-labelledby]': 'id' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOutcome {
  readonly sending = input.required<Sending>();
  readonly words = input.required<Outcome>();
  /** The user wants to try again. */
  readonly refused = output();
  readonly read = output();

  protected readonly id = `vn-outcome-${(outcomes += 1)}`;
}
