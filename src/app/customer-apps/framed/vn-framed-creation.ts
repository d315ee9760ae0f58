import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { ProtectedInput } from '../../ui/dialogs/protected-input';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnFrame } from '../../ui/vn-frame';

/**
 * Dialog with an embedded page that creates something. The page doesn't report its result, so the app reloads whenever
 * the user presses the Close button below it.
 */
@Component({
  selector: 'vn-framed-creation',
  imports: [TranslatePipe, VnDialog, VnFrame],
  template: `
    <vn-dialog #dialog large [heading]="heading()" [mayDismiss]="mayDismiss" (closed)="closed.emit($event)">
      <vn-frame [address]="address()" [name]="heading()" (used)="isUsed = true" />
      <button type="button" class="vn-button" autofocus (click)="dialog.close(true)">
        {{ 'VERBS.CLOSE' | translate }}
      </button>
    </vn-dialog>
  `,
  styleUrl: './vn-framed-creation.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFramedCreation {
  readonly heading = input.required<string>();
  readonly address = input.required<string>();
  readonly closed = output<unknown>();

  protected isUsed = false;
  private readonly unsaved = new ProtectedInput(
    () => '',
    () => (this.isUsed ? {} : undefined),
    {
      question: {
        title: 'FRAMED.UNFINISHED_TITLE',
        message: 'FRAMED.UNFINISHED',
        discard: 'VERBS.CLOSE',
      },
    },
  );
  /** After a click into the embedded page, only the Close button closes the dialog without a confirmation. */
  protected readonly mayDismiss = (_: unknown, over: AbortSignal): Promise<boolean> =>
    this.unsaved.mayDiscard(over);
}
