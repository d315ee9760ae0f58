import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import type { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../dialogs/vn-dialog';
import { VnLongWait } from './vn-long-wait';

/**
 * Last row of a form: buttons to cancel and submit, and the progress or error of the request. It sticks to the bottom
 * of a long form. In a dialog, "Cancel" becomes "Close" during a request: it closes the dialog, and the request
 * continues.
 */
@Component({
  selector: 'vn-save-bar',
  imports: [TranslatePipe, VnLongWait],
  templateUrl: './vn-save-bar.html',
  styleUrl: './vn-save-bar.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSaveBar {
  protected readonly dialog = inject<VnDialog<unknown>>(VnDialog, { optional: true });
  private readonly cancel = viewChild.required<ElementRef<HTMLElement>>('cancel');

  /** State of the request. Absent if submitting only opens another step of the form. */
  readonly sending = input<Sending>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Focuses the submit button when the dialog opens, for forms with nothing to fill in. */
  readonly autofocus = input(false, { transform: booleanAttribute });
  /** Label of the submit button, if it isn't "Save". */
  readonly action = input('');
  readonly cancelLabel = input('');
  /**
   * Whether the cancel button reverts the changes instead of closing the form. It is disabled while there is nothing to
   * revert.
   */
  readonly resets = input(false, { transform: booleanAttribute });
  /** `false` hides the cancel button, as in the first of several steps. */
  readonly cancellable = input(true);
  /** Text during the request, if it isn't "Saving". */
  readonly progress = input('');
  /** Marks the submit button as destructive, for deletions. */
  readonly destructive = input(false, { transform: booleanAttribute });
  /**
   * Id of the question that the buttons answer, or several. Screen readers read it when the cancel button gets the focus.
   */
  readonly question = input('');
  readonly cancelled = output();

  /** Whether there is nothing left to change or delete, so that the form can only be closed. */
  protected readonly isGone = computed(() => !!this.sending()?.failure()?.isGone);

  constructor() {
    afterRenderEffect(() => {
      if (this.isGone()) {
        // The submit button, which was just pressed, has disappeared.
        this.focus();
      }
    });
  }

  /** Focuses the cancel button. In a question, that is the harmless answer. */
  focus(): void {
    this.cancel().nativeElement.focus();
  }
}
