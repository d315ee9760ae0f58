import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output } from '@angular/core';

import type { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnTakeFocus } from '../dialogs/vn-take-focus';
import type { Outcome } from './editing';
import { VnChangedValues } from './vn-changed-values';
import { VnLongWait } from './vn-long-wait';

let outcomes = 0;

/** Replaces a submitted form: shows the progress and then the result, until the user closes it. */
@Component({
  selector: 'vn-outcome',
  imports: [TranslatePipe, VnChangedValues, VnLongWait],
  template: `
    @let failure = sending().failure();
    @let isUnderWay = sending().underWay();
    @if (isUnderWay) {
      <progress max="100" [attr.value]="progress()" [attr.aria-labelledby]="id"></progress>
    }
    <!-- One element for all states: screen readers announce changes in a live region, but not always a new region. -->
    @let statusText = (isUnderWay ? texts().underWay : texts().done) | translate;
    <p [id]="id" [attr.role]="failure ? 'alert' : 'status'">
      {{ failure?.error ?? statusText }}
      <!-- An upload shows its progress, and is cancelled when the dialog closes. -->
      @if (isUnderWay && progress() === undefined) {
        <vn-long-wait [sending]="sending()" />
      }
    </p>
    @if (failure?.changes; as changes) {
      <vn-changed-values [changes]="changes" />
    }
    @if (!isUnderWay) {
      <button
        type="button"
        class="vn-button"
        [class.quiet]="failure && !failure.isGone"
        (click)="read.emit()"
      >
        {{ 'VERBS.CLOSE' | translate }}
      </button>
      @if (failure && !failure.isGone) {
        <button type="button" class="vn-button" [class.quiet]="canRetry()" (click)="refused.emit()">
          {{ 'MISC.GO_BACK' | translate }}
        </button>
        @if (canRetry()) {
          <button
            type="button"
            class="vn-button"
            [attr.aria-disabled]="sending().isUnread() || null"
            (click)="retry()"
          >
            {{ 'MISC.RETRY' | translate }}
          </button>
        }
      }
    }
  `,
  styleUrl: './vn-outcome.scss',
  hostDirectives: [VnTakeFocus],
  host: { role: 'group', '[attr.aria-labelledby]': 'id' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOutcome {
  private readonly takeFocus = inject(VnTakeFocus);

  readonly sending = input.required<Sending>();
  readonly texts = input.required<Outcome>();
  /** Progress of the request in percent, if known. */
  readonly progress = input<number>();
  /** Offers to repeat a failed request as it was, without going back to the form. */
  readonly canRetry = input(false, { transform: booleanAttribute });
  /** Emits when the user wants to return to the form after a failure. */
  readonly refused = output();
  readonly retried = output();
  readonly read = output();

  protected readonly id = `vn-outcome-${(outcomes += 1)}`;

  /** The clicked button disappears during the request, so the host takes the focus. */
  protected retry(): void {
    this.takeFocus.focus();
    this.retried.emit();
  }
}
