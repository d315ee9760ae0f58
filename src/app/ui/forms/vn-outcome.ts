import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnHoldFocus } from '../dialogs/vn-hold-focus';
import { CapitalPipe } from '../text/capital-pipe';
import type { Outcome } from './editing';

/** Stands in the place of a form that was sent: what becomes of it, until the user has read that. */
@Component({
  selector: 'vn-outcome',
  imports: [CapitalPipe, TranslatePipe],
  template: `
    @if (sending().underWay()) {
      <progress [attr.aria-label]="words().underWay | translate"></progress>
      <p role="status">{{ words().underWay | translate }}</p>
    } @else {
      @if (sending().failure(); as failure) {
        <p role="alert">{{ failure.error }}</p>
        <button type="button" class="vn-button quiet" (click)="refused.emit()">
          {{ 'NOUNS.BACK' | translate | capital }}
        </button>
      } @else {
        <p role="status">{{ words().done | translate }}</p>
      }
      <button type="button" class="vn-button" (click)="read.emit()">{{ 'VERBS.CLOSE' | translate }}</button>
    }
  `,
  styleUrl: './vn-outcome.scss',
  hostDirectives: [VnHoldFocus],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOutcome {
  readonly sending = input.required<Sending>();
  readonly words = input.required<Outcome>();
  /** The user wants to try again. */
  readonly refused = output();
  readonly read = output();
}
