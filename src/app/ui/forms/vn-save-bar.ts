import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import type { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../dialogs/vn-dialog';

/**
 * Ends a form: the way out, the button that sends it, and what has become of that. It stands in the form and
 * stays in reach, however long the rest of it is. The way out of a dialog is open while the form is being sent, too: it
 * closes the dialog then, and gives nothing up.
 */
@Component({
  selector: 'vn-save-bar',
  imports: [TranslatePipe],
  templateUrl: './vn-save-bar.html',
  styleUrl: './vn-save-bar.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSaveBar {
  protected readonly dialog = inject<VnDialog<unknown>>(VnDialog, { optional: true });
  private readonly cancel = viewChild.required<ElementRef<HTMLElement>>('cancel');

  /** None where the form leads on to another one. */
  readonly sending = input<Sending>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** There is nothing to fill in first: the dialog begins with its button. */
  readonly autofocus = input(false, { transform: booleanAttribute });
  /** What the button does, if that is not saving. */
  readonly action = input('');
  readonly cancelLabel = input('');
  /** It takes back what was changed, and leads nowhere else: without a change there is nothing to do. */
  readonly resets = input(false, { transform: booleanAttribute });
  /** False at the first of several steps. */
  readonly cancellable = input(true);
  /** What is said while it is under way. */
  readonly progress = input('');
  /** Something is lost with it. */
  readonly destructive = input(false, { transform: booleanAttribute });
  readonly cancelled = output();

  /** Whoever is asked something begins with the answer that does no harm. */
  focus(): void {
    this.cancel().nativeElement.focus();
  }
}
