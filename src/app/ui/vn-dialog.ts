import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  input,
  output,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';
import { close } from './icons';
import { VnIcon } from './vn-icon';

let opened = 0;

/**
 * The frame of a dialog, around whatever it shows. It is the browser's own: it needs no further code, so
 * it can also tell that nothing can be loaded.
 */
@Component({
  selector: 'vn-dialog',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-dialog.html',
  styleUrl: './vn-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(click)': 'dismissFromOutside($event)' },
})
export class VnDialog<Result> {
  readonly heading = input.required<string>();
  /** Tells something that the user has to know now. */
  readonly alert = input(false, { transform: booleanAttribute });
  /** Has a cross, where no button of its own would close it. */
  readonly closable = input(false, { transform: booleanAttribute });
  /** With nothing when it is dismissed, by Escape or by a click beside it. */
  readonly closed = output<Result | undefined>();

  private readonly dialog = viewChild.required<ElementRef<HTMLDialogElement>>('dialog');
  private result?: Result;

  protected readonly cross = close;
  protected readonly id = `vn-dialog-${++opened}`;

  constructor() {
    afterNextRender(() => this.dialog().nativeElement.showModal());
  }

  close(result?: Result): void {
    this.result = result;
    this.dialog().nativeElement.close();
  }

  /** The panel fills the dialog, so a click on the dialog itself was one beside it. */
  protected dismissFromOutside(event: Event): void {
    if (event.target === this.dialog().nativeElement) {
      this.close();
    }
  }

  protected announce(): void {
    this.closed.emit(this.result);
  }
}
