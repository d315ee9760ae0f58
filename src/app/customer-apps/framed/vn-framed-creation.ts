import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { nextFrame } from '../../core/next-frame';
import { TranslatePipe } from '../../startup/translate-pipe';
import { UnsavedWords } from '../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnFrame } from '../../ui/vn-frame';

/**
 * Where a page of an app that runs elsewhere creates something. What it does there nobody tells us: closed by its button, the
 * dialog says that there may be something new. Whoever has been in the frame is asked before any other way out.
 */
@Component({
  selector: 'vn-framed-creation',
  imports: [TranslatePipe, VnDialog, VnFrame],
  template: `
    <vn-dialog #dialog large [heading]="heading()" [mayDismiss]="mayDismiss" (closed)="closed.emit($event)">
      <vn-frame [address]="address()" [name]="heading()" />
      <button type="button" class="vn-button" autofocus (click)="dialog.close(true)">
        {{ 'VERBS.CLOSE' | translate }}
      </button>
    </vn-dialog>
  `,
  styleUrl: './vn-framed-creation.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(window:blur)': 'noticeUse()' },
})
export class VnFramedCreation {
  readonly heading = input.required<string>();
  readonly address = input.required<string>();
  readonly closed = output<unknown>();

  private isUsed = false;
  private readonly unsaved = new UnsavedWords(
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
  protected readonly mayDismiss = (_: unknown, over: AbortSignal): Promise<boolean> =>
    this.unsaved.mayDiscard(over);

  /** The window loses the focus to a frame as well. Not every browser knows at once which one has it. */
  protected async noticeUse(): Promise<void> {
    await nextFrame();
    this.isUsed ||= document.activeElement instanceof HTMLIFrameElement;
  }
}
