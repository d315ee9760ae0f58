import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output } from '@angular/core';

import type { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnHoldFocus } from '../dialogs/vn-hold-focus';
import type { Outcome } from './editing';

/** Stands in the place of a form that was sent: what becomes of it, until the user has read that. */
@Component({
  selector: 'vn-outcome',
  imports: [TranslatePipe],
  template: `
    @if (sending().underWay()) {
      <progress
        max="100"
        [attr.value]="progress()"
        [attr.aria-label]="words().underWay | translate"
      ></progress>
      <p role="status">{{ words().underWay | translate }}</p>
    } @else {
      @let failure = sending().failure();
      @if (failure) {
        <p role="alert">{{ failure.error }}</p>
        <button type="button" class="vn-button quiet" (click)="refused.emit()">
          {{ 'MISC.GO_BACK' | translate }}
        </button>
      } @else {
        <p role="status">{{ words().done | translate }}</p>
      }
      <button type="button" class="vn-button" [class.quiet]="failure && canRetry()" (click)="read.emit()">
        {{ 'VERBS.CLOSE' | translate }}
      </button>
      @if (failure && canRetry()) {
        <button type="button" class="vn-button" (click)="retry()">{{ 'MISC.RETRY' | translate }}</button>
      }
    }
  `,
  styleUrl: './vn-outcome.scss',
  hostDirectives: [VnHoldFocus],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOutcome {
  private readonly holdFocus = inject(VnHoldFocus);

  readonly sending = input.required<Sending>();
  readonly words = input.required<Outcome>();
  /** In hundredths, where that is known. */
  readonly progress = input<number>();
  /** The very same can be sent once more from here, without going back to it. */
  readonly canRetry = input(false, { transform: booleanAttribute });
  /** The user wants to go back to what was sent. */
  readonly refused = output();
  readonly retried = output();
  readonly read = output();

  /** The button is gone while it goes on. */
  protected retry(): void {
    this.holdFocus.focus();
    this.retried.emit();
  }
}
