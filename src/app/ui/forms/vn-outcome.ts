import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
  inject,
  input,
  output,
} from '@angular/core';

import type { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnHoldFocus } from '../dialogs/vn-hold-focus';
import type { Outcome } from './editing';

let outcomes = 0;

/** Stands in the place of a form that was sent: what becomes of it, until the user has read that. */
@Component({
  selector: 'vn-outcome',
  imports: [TranslatePipe],
  template: `
    @let failure = sending().failure();
    @let isUnderWay = sending().underWay();
    @if (isUnderWay) {
      <progress max="100" [attr.value]="progress()" [attr.aria-labelledby]="id"></progress>
    }
    <!-- One and the same: screen readers tell what changes, not always what is new. -->
    @let told = (isUnderWay ? words().underWay : words().done) | translate;
    <p [id]="id" [attr.role]="failure ? 'alert' : 'status'">{{ failure?.error ?? told }}</p>
    @if (!isUnderWay) {
      <button type="button" class="vn-button" [class.quiet]="failure" (click)="read.emit()">
        {{ 'VERBS.CLOSE' | translate }}
      </button>
      @if (failure) {
        <button type="button" class="vn-button" [class.quiet]="canRetry()" (click)="refused.emit()">
          {{ 'MISC.GO_BACK' | translate }}
        </button>
        @if (canRetry()) {
          <button type="button" class="vn-button" (click)="retry()">{{ 'MISC.RETRY' | translate }}</button>
        }
      }
    }
  `,
  styleUrl: './vn-outcome.scss',
  hostDirectives: [VnHoldFocus],
  host: { role: 'group', '[attr.aria-labelledby]': 'id' },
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

  protected readonly id = `vn-outcome-${(outcomes += 1)}`;

  constructor() {
    // The second click of a double one was meant for "Save", and would close this unread.
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    nativeElement.addEventListener('click', (event) => event.detail > 1 && event.stopImmediatePropagation(), {
      capture: true,
    });
  }

  /** The button is gone while it goes on. */
  protected retry(): void {
    this.holdFocus.focus();
    this.retried.emit();
  }
}
