import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mdiArrowLeft } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { outlived } from '../outlived';
import { CapitalPipe } from '../text/capital-pipe';
import { VnIcon } from '../vn-icon';
import { VnSearchField } from './vn-search-field';

/** Search that fills the screen of a phone. The options for which the toolbar has no room are projected into it. */
@Component({
  selector: 'vn-search-panel',
  imports: [CapitalPipe, TranslatePipe, VnIcon, VnSearchField],
  templateUrl: './vn-search-panel.html',
  styleUrl: './vn-search-panel.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSearchPanel {
  private readonly dialog = viewChild.required<ElementRef<HTMLDialogElement>>('dialog');
  private readonly field = viewChild.required(VnSearchField);

  readonly placeholder = input.required<string>();
  readonly suggestions = input.required<readonly string[]>();
  readonly text = model.required<string>();
  readonly searched = output();
  readonly cleared = output();
  /** Fires when the panel was closed, with or without a search. */
  readonly closed = output();

  protected readonly back = mdiArrowLeft;

  constructor() {
    afterNextRender(() => {
      this.dialog().nativeElement.showModal();
      this.field().focus();
    });
    // Close the dialog when the user goes back or forward: it fills the screen and would cover the next page.
    outlived()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.dialog().nativeElement.close());
  }

  protected search(): void {
    this.searched.emit();
    this.dialog().nativeElement.close();
  }
}
