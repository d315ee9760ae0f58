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

/** A search on a screen of its own, where the bar has no room for all that it can be told. That stands inside. */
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
  /** After a search, too. */
  readonly closed = output();

  protected readonly back = mdiArrowLeft;

  constructor() {
    afterNextRender(() => {
      this.dialog().nativeElement.showModal();
      this.field().focus();
    });
    // Its page may only be hidden then, and a hidden dialog would lock the next one.
    outlived()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.dialog().nativeElement.close());
  }

  protected search(): void {
    this.searched.emit();
    this.dialog().nativeElement.close();
  }
}
